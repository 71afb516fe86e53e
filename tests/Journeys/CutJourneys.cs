using HoaDang.PracticeServers.Slots;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Links that break at any moment, for a moment or for long. Whoever then does what the screen offers gets on.</summary>
internal static class CutJourneys
{
    private const int Evenings = 12;

    private static readonly TimeSpan LongestWay = 150.Seconds();

    // What somebody presses who only wants to play on, the most urgent first.
    private static readonly string[] Obvious =
    [
        "StartCommandPopup/btnAccept", "CommandPopup/btnClose", "SetNamePopup/btnBack", "NotifyEventPopup/btnClose", "LuckySpin/BtnClose",
        "PanelMinigame/TaiXiu/Game/BG/btnClose", "MessageContainer/BtnClose", "UILogin/btnFastLogin",
        "BonusContainer/BonusResult/BtnClose", "BonusContainer/BtnQuickPlay", "BonusContainer/Bonus1/BtnHat1",
        "FreeSpinContainer/FreeStart/BtnStart", "FreeSpinContainer/FreeResult/BtnClose", SlotJourneys.Spin, "Scroll View/Viewport/Content/btnPlayRoom3",
    ];

    public static Journey[] All { get; } = [new("cut-anywhere", "the link breaks at any moment of a short evening, for a moment or for long", CutAnywhere)];

    private static void CutAnywhere(Player player)
    {
        for (var evening = 1; evening <= Evenings; evening++)
        {
            using var guest = player.OnAnotherDevice();
            var (moment, length) = ((player.Random.NextDouble() * 25).Seconds(), (player.Random.Next(3) * player.Random.NextDouble() * 30).Seconds());
            var mishaps = player.Hub.Mishaps;
            player.Hub.Run(() =>
            {
                player.Hub.After(moment, () =>
                {
                    mishaps.IsUnreachable = true;
                    mishaps.CutLinks();
                });
                player.Hub.After(moment + length, () => mishaps.IsUnreachable = false);
            });

            try
            {
                player.Hub.Outcomes.Add(evening % 4 == 0 ? PreparedSpin.FreeSpins : PreparedSpin.Bonus);
                PlayOn(guest, moment + length);
            }
            catch (DrivingException problem)
            {
                throw new DrivingException($"Evening {evening}, cut after {moment.TotalSeconds:0.00} s for {length.TotalSeconds:0.0} s: {problem.Message}");
            }
        }
    }

    /// <summary>Plays until the link is back and two more spins were played.</summary>
    private static void PlayOn(Player guest, TimeSpan back)
    {
        guest.Open();
        guest.Patience = 0.3.Seconds();
        var left = 2;
        for (var time = TimeSpan.Zero; time < back + LongestWay; time += 0.5.Seconds())
        {
            guest.Wait(0.2.Seconds());
            if (left == 0)
            {
                // By chance, the last spin could lead into another bonus game.
                guest.Hub.Outcomes.Clear<PreparedSpin>();
                guest.Hub.Outcomes.Add(PreparedSpin.Nothing);
            }

            if (Obvious.FirstOrDefault(guest.Sees) is not { } path || !TryClick(guest, path))
                continue;
            if (path == SlotJourneys.Spin && time > back && left-- == 0)
            {
                guest.Patience = 60.Seconds();
                guest.WaitUntilOn(SlotJourneys.Spin);
                guest.CheckMoney();
                return;
            }
        }

        throw new DrivingException("The player doesn't get on.");
    }

    private static bool TryClick(Player guest, string path)
    {
        try
        {
            if (path == "SetNamePopup/btnBack")
                guest.Type("SetNamePopup/InputField", $"Khach{guest.Portal.Session.AccountId}");
            guest.Click(path);
            return true;
        }
        catch (DrivingException)
        {
            return false; // Something lies over it, or it is off.
        }
    }
}
