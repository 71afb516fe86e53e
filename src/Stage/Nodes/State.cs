namespace HoaDang.Stages.Nodes;

/// <summary>A value that tells of its changes. Components take it with <see cref="Component.Follow{T}"/>.</summary>
public sealed class State<T>(T value)
{
    public event Action? Changed;

    /// <summary>Setting an equal value tells nobody.</summary>
    public T Value
    {
        get;
        set
        {
            if (EqualityComparer<T>.Default.Equals(field, value))
                return;
            field = value;
            Changed?.Invoke();
        }
    } = value;
}

/// <summary>Something that happens now and then. Components take it with <see cref="Component.Hear{T}"/>.</summary>
public sealed class Signal<T>
{
    public event Action<T>? Raised;

    public void Raise(T value) => Raised?.Invoke(value);
}
