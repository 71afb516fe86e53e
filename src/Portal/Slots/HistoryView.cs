/*
 * Shows the player's past spins one page at a time. The buttons only send a request; the page
 * number, rows and buttons change when the model raises OnGetHistory with the answer, which also
 * opens the panel. The template must hold as many row nodes as the profile's ListRows, since the
 * same number sizes the request and the row array.
 */
using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Slots;

/// <summary>The player's own spins. Each page is asked for, and the page shown is the one that came.</summary>
public sealed class HistoryView(Node root, SlotGame game) : View(root)
{
    public const string DateForm = "dd/MM/yyyy HH:mm:ss";

    private static readonly Color Won = Color.Parse("#9CF08A");
    /// <summary>
    /// Also the colour of a prize of zero or below.
    /// </summary>
    private static readonly Color Nothing = Color.Parse("#B9C8FF");

    /// <summary>
    /// The nodes are named from Element1, while the array counts from 0.
    /// </summary>
    private readonly Node[] rows = [.. Enumerable.Range(1, game.Profile.ListRows).Select(i => root.Get($"Container/Content/Element{i}"))];
    private readonly Button previous = root.Get<Button>("BtnPrev");
    private readonly Button next = root.Get<Button>("BtnNext");
    private readonly Label number = root.Get<Label>("PageNumber/Text");
    private int page = 1;

    /// <summary>The request for a page.</summary>
    public static ParameterTable Page(SlotProfile profile, int page) => new() { [1] = page, [2] = profile.ListRows, [3] = profile.Game };

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += () => Node.Active = false;
        previous.Clicked += () => RequestPage(page - 1);
        next.Clicked += () => RequestPage(page + 1);
        game.Model.OnGetHistory += Show;
    }

    /// <summary>
    /// Leaves the page field alone, so after a request that gets no answer the buttons still count
    /// from the page on screen. The loading cover goes up before the request is sent, and its
    /// timeout shows a popup instead.
    /// </summary>
    private void RequestPage(int wanted)
    {
        game.Portal.MiniGames.ShowMiniLoading(() => game.Portal.CommandPopup.ShowCommandPopup(game.Portal.Texts.Get("FP_NOT_LOAD_INFO")));
        game.Portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, Page(game.Profile, wanted));
    }

    private void Show(int shown, IReadOnlyList<LogGameSlotDetail> spins)
    {
        // A page number of 0 or less from the server counts as page 1, which also hides the
        // previous button.
        page = Math.Max(1, shown);
        number.Text = Money.Format(page);
        previous.Node.Active = page > 1;
        // No total is known here, so a full page is taken to mean that more may follow. With 8
        // rows, 8 spins show the button and 7 hide it.
        next.Node.Active = spins.Count >= rows.Length;
        for (var i = 0; i < rows.Length; i++)
        {
            // Rows beyond the last spin are hidden, or they would keep the texts of the page
            // before.
            rows[i].Active = i < spins.Count;
            if (i < spins.Count)
                Fill(rows[i], spins[i]);
        }

        Node.Active = true;
        Node.MoveToLast();
    }

    private static void Fill(Node row, LogGameSlotDetail spin)
    {
        // The invariant culture keeps the slashes and colons of the form; another culture may put
        // its own separators there.
        row.Get<Label>("TxtTime").Text = spin.CreatedAt.ToString(DateForm, CultureInfo.InvariantCulture);
        row.Get<Label>("TxtSpinID").Text = $"#{spin.TurnId}";
        row.Get<Label>("TxtBet").Text = Money.Format(spin.TotalBet);
        var prize = row.Get<Label>("TxtWin");
        prize.Text = spin.Prize > 0 ? $"+{Money.Format(spin.Prize)}" : Money.Format(spin.Prize);
        prize.Color = spin.Prize > 0 ? Won : Nothing;
        row.Get<Label>("TxtNote").Text = Money.Format(spin.AccountBalance);
    }
}
