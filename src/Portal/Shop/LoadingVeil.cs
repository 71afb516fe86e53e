using HoaDang.Portal.Net;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Shop;

/// <summary>Covers the inside of the shop while a list is on its way; the shop can be closed meanwhile.</summary>
internal sealed class LoadingVeil(Node veil)
{
    /// <summary>Appears, until <see cref="Hide"/> or until it is clear that nothing comes.</summary>
    public Waiting Show(Action? failed = null)
    {
        veil.Active = true;
        return Waiting.Usual with
        {
            Cover = AskCover.None,
            Ended = _ =>
            {
                Hide();
                failed?.Invoke();
            },
        };
    }

    public void Hide() => veil.Active = false;
}
