using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Screens;

/// <summary>Shows the picture behind all panels, and shakes it.</summary>
public sealed class BackgroundManager(PortalContext portal)
{
    private static readonly TimeSpan ShakeStep = TimeSpan.FromSeconds(1 / 15.0);

    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.1);

    private static readonly Vector2 FarthestShake = new(30, 10);

    private Node? node;
    private Image? picture;
    private Routine? shake;

    /// <summary>What shakes. Each scene brings a new one.</summary>
    private Node Holder => node is { Destroyed: false } ? node : node = Build();

    public void ShowScreen(UI_SCREEN_TYPE screen)
    {
        var holder = Holder;
        if (screen != UI_SCREEN_TYPE.INGAME_SLOT)
            Change("Lobby:bg_lobby_games");
        holder.Active = true;
    }

    /// <summary>Shows a picture of a game.</summary>
    public void Show(string sprite)
    {
        Holder.Active = true;
        Change(sprite);
    }

    public void VibrateScreen(TimeSpan time)
    {
        StopVibrate();
        Holder.Scale = new(1.05f);
        shake = picture!.Start(Shake(time));
    }

    public void StopVibrate()
    {
        shake?.Stop();
        Holder.Offset = Vector2.Zero;
        Holder.Rotation = 0;
    }

    /// <summary>The last picture stays behind the new one until that is there.</summary>
    private void Change(string sprite)
    {
        var last = picture!;
        if (last.Sprite == portal.Packages.Get(sprite))
            return;

        StopVibrate();
        picture = AddPicture(node!);
        picture.Show(sprite);
        Tidy();

        void Tidy() => portal.Stage.After(Moment, () =>
        {
            if (portal.Stage.AwaitsPictures)
                Tidy();
            else
                last.Node.Destroy();
        });
    }

    private static Image AddPicture(Node holder)
    {
        var image = holder.AddChild("BgIn1");
        image.Size = Stage.CanvasSize;
        image.AppearsWhole = true;
        return image.Add(new Image());
    }

    private Node Build()
    {
        var built = portal.Stage.Root.AddChild("Background");
        built.Size = Stage.CanvasSize;
        built.MoveToFirst();
        // A game that is still coming shows what was there before.
        var before = picture?.Sprite;
        picture = AddPicture(built);
        picture.Sprite = before;
        return built;
    }

    private IEnumerable<Wait> Shake(TimeSpan time)
    {
        var holder = Holder;
        for (var left = time; left > TimeSpan.Zero; left -= ShakeStep)
        {
            var from = holder.Offset;
            var to = left > ShakeStep ? RandomPlace() : Vector2.Zero;
            var start = portal.Stage.Clock.Now;
            for (var part = 0.0; part < 1; part = (portal.Stage.Clock.Now - start) / ShakeStep)
            {
                holder.Offset = Vector2.Lerp(from, to, (float)part);
                yield return Wait.NextFrame;
            }

            holder.Offset = to;
        }

        StopVibrate();
    }

    private Vector2 RandomPlace() => new(
        portal.Platform.Random.Next(-(int)FarthestShake.X, (int)FarthestShake.X),
        portal.Platform.Random.Next(-(int)FarthestShake.Y, (int)FarthestShake.Y));
}
