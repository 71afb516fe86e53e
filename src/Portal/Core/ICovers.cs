namespace HoaDang.Portal.Core;

/// <summary>Covers the screen while the server is asked.</summary>
public interface ICovers
{
    /// <summary>Covers the screen until <see cref="HideLoading"/>; after 15 seconds the action runs instead.</summary>
    void ShowLoading(Action? timedOut = null);

    /// <summary>Takes away every cover.</summary>
    void HideLoading();

    /// <summary>The same as <see cref="ShowLoading"/> with a smaller sign.</summary>
    void ShowMiniLoading(Action? timedOut = null);

    void HideMiniLoading();
}
