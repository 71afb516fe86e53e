using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>Lets a form be filled in without a mouse.</summary>
public static class FormKeys
{
    /// <summary>Enter leads from each field to the next one, and finishes the form in the last.</summary>
    public static void LeadThrough(Action finish, params ReadOnlySpan<InputField> fields)
    {
        for (var i = 0; i < fields.Length - 1; i++)
        {
            var next = fields[i + 1];
            fields[i].Submitted += _ => next.Focus();
        }

        fields[^1].Submitted += _ => finish();
    }
}
