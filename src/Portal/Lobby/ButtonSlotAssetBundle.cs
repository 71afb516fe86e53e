using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>
/// Stands between a game's button and the game: brings the package first, and shows on the button how far that is. After a
/// download the player opens the game with another click.
/// </summary>
public sealed class ButtonSlotAssetBundle(Node root, PortalContext portal, string package) : View(root)
{
    private readonly Node iconDownload = root.Get("iconDownload");
    private readonly Node boxDownload = root.Get("BoxDownload");
    private readonly Image progressBar = root.Get<Image>("BoxDownload/progress");
    private readonly Label progressText = root.Get<Label>("BoxDownload/TextProgress");
    private PackageLoad? load;
    private Action? whenLoaded;

    private bool IsReady => portal.Packages.IsLoaded(package) && !portal.Packages.NeedsDownload(package);

    /// <summary>Opens a game, or begins to bring its package; while that is coming, asks whether to stop.</summary>
    public void Click(Action open)
    {
        if (load is not null)
        {
            // What comes from the cache is there in a moment.
            if (whenLoaded is null)
                portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("IS_STOP_DOWNLOAD_BUNDLE"), CancelDownload);
            return;
        }

        if (IsReady)
        {
            open();
            return;
        }

        var download = portal.Packages.NeedsDownload(package);
        whenLoaded = download ? null : open;
        load = portal.Packages.Load(package);
        if (download)
            UpdateProgress(0);
        Start(Follow(load));
    }

    protected override void OnEnabled() => ShowWaiting();

    // Hiding ends the routine that follows the load; the load itself goes on and is joined by the next click.
    protected override void OnDisabled() => (load, whenLoaded) = (null, null);

    private IEnumerable<Wait> Follow(PackageLoad running)
    {
        while (!running.IsDone)
        {
            if (whenLoaded is null || running.Progress > 0)
                UpdateProgress(running.Progress);
            yield return Wait.NextFrame;
        }

        var open = whenLoaded;
        ShowWaiting();
        if (running.Succeeded)
            open?.Invoke();
        else if (running.Error is not OperationCanceledException)
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("CONNECTION_LOST"));
    }

    private void UpdateProgress(float part)
    {
        boxDownload.Active = true;
        progressBar.Amount = part;
        progressText.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)(part * 100)}%");
    }

    private void CancelDownload()
    {
        load?.Cancel();
        ShowWaiting();
    }

    private void ShowWaiting()
    {
        (load, whenLoaded) = (null, null);
        boxDownload.Active = false;
        iconDownload.Active = portal.Packages.NeedsDownload(package);
    }
}
