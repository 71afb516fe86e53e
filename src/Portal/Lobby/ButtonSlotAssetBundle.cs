using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>
/// Stands between a game's button and the game. What is on this machine opens at once; what isn't is brought first, and the
/// button shows how far that is. After a download the player opens the game with another click.
/// </summary>
public sealed class ButtonSlotAssetBundle(Node root, PortalContext portal, string package) : View(root)
{
    private readonly Node iconDownload = root.Get("iconDownload");
    private readonly Node boxDownload = root.Get("BoxDownload");
    private readonly Image progressBar = root.Get<Image>("BoxDownload/progress");
    private readonly Label progressText = root.Get<Label>("BoxDownload/TextProgress");
    private PackageLoad? load;
    private Action? whenLoaded;

    /// <summary>Opens a game, or begins to bring its package; while that is coming, asks whether to stop.</summary>
    public void Click(Action open)
    {
        if (portal.Packages.FindLoad(package) is { } running)
        {
            // What is on this machine is there in a moment.
            if (whenLoaded is null)
                portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("IS_STOP_DOWNLOAD_BUNDLE"), running.Cancel);
            return;
        }

        if (portal.Packages.IsCurrent(package))
        {
            open();
            return;
        }

        whenLoaded = portal.Packages.NeedsDownload(package) ? null : open;
        load = portal.Packages.Load(package);
        if (whenLoaded is null)
            UpdateProgress(0);
    }

    protected override void OnEnabled()
    {
        portal.Packages.Added += OnAdded;
        Rest();
    }

    protected override void OnDisabled()
    {
        portal.Packages.Added -= OnAdded;
        (load, whenLoaded) = (null, null); // The load itself goes on.
    }

    protected override void OnFrame()
    {
        // Another button of the same game may have begun it.
        var running = portal.Packages.FindLoad(package);
        if (running is { Progress: > 0 })
            UpdateProgress(running.Progress);
        else if (running is null && boxDownload.Active)
            Rest();

        if (load is { IsDone: true } done)
            Finish(done, whenLoaded);
    }

    // Another button of the same game may have brought it.
    private void OnAdded(string added)
    {
        if (added == package)
            boxDownload.Active = iconDownload.Active = false;
    }

    private void Finish(PackageLoad done, Action? open)
    {
        (load, whenLoaded) = (null, null);
        if (done.Succeeded)
            open?.Invoke();
        else if (done.Error is not OperationCanceledException)
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("CONNECTION_LOST"));
    }

    private void UpdateProgress(float part)
    {
        (boxDownload.Active, iconDownload.Active) = (true, false);
        progressBar.Amount = part;
        progressText.Text = string.Create(CultureInfo.InvariantCulture, $"{(int)(part * 100)}%");
    }

    private void Rest()
    {
        boxDownload.Active = false;
        iconDownload.Active = portal.Packages.NeedsDownload(package);
    }
}
