/*
 * Each call of Act takes one step, chosen by what is in view: the badge outside the event's scene,
 * the invitation popup in Invite, or the scene itself in Play. Entering sets end, which limits the
 * stay, and nextLook, which holds back the next entry. The low Place lets the invitation be
 * answered here before the habit at 10 closes popups.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Asks neighbours to build together, and turns the wheel at the first unfinished house. Returns to the board from time to time.</summary>
internal sealed class RaiseBarns : IHabit
{
    /// <summary>Visits are short, because only bridges bring new spins.</summary>
    private static readonly TimeSpan longestStay = TimeSpan.FromMinutes(1), betweenLooks = TimeSpan.FromMinutes(2);

    private DateTimeOffset end, nextLook;

    public int Place => 5;

    public string? Act(SimulatedPlayer player)
    {
        PartnersEventsManager partners = player.Managers.Features.Get<PartnersEventsManager>();
        if (!partners.InPartnersScene)
        {
            if (player.Now >= player.EndOfVisit || player.Now < nextLook || !player.OpenBadge("partnersBadge"))
                return null;

            // Entering at 19:00 gives an end of 19:01 and a next look from 19:03, so about two
            // minutes are left for the board.
            end = player.Now + longestStay;
            nextLook = end + betweenLooks;
            return "a look at the barns";
        }

        PopUp? front = player.Router.FindFront();
        if (front is FriendSuggestionsPopup { id: "Invite_Partner_Popup" } invitation)
            return Invite(player, invitation);

        if (front == null)
            return Play(player, player.Game.Host.Scenes.Find<PartnersCanvas>(), partners.Event!);
        // Null passes this popup on to the habits with a higher Place.
        if (CloseNews.FindButton(player) != null)
            return null;

        // The scene may be closing, and the popups that led here continue only after the visit.
        player.Game.Run(0.5f);
        // A name keeps the visit going; if every habit returned null, the visit would end while
        // still in the scene.
        return "a moment at the barns";
    }

    private static string Invite(SimulatedPlayer player, FriendSuggestionsPopup popup)
    {
        // Takes the first labelled button that can be pressed in a visible row. If there is none,
        // the popup is closed instead.
        Button? ask = popup.SceneObject.GetAllBelow<FriendTabItem>().Where(row => row.SceneObject.IsActiveInScene)
            .SelectMany(row => row.SceneObject.GetAllBelow<Button>()).FirstOrDefault(button => button is { IsInteractable: true, Label: not null });
        player.Press(ask ?? popup.close!);
        player.Game.Run(2f);
        return "a question to a friend";
    }

    private string Play(SimulatedPlayer player, PartnersCanvas? canvas, Partners run)
    {
        if (canvas?.popUps.FindShown() is { } info)
        {
            player.Press(info.SceneObject.GetAllBelow<Button>().Last());
            return "a word about the barns";
        }

        bool isAtHouse = canvas?.miniGame.SceneObject.IsActiveInScene == true;
        // The button that leads out of the present view shows whether the scene is ready: the
        // lobby button at a house, the back button among all barns.
        if (canvas == null || !canvas.controls.IsInteractable || !HeadlessGame.CanClick(isAtHouse ? canvas.lobbyButton : canvas.backButton))
        {
            player.Game.Run(0.5f);
            return "a moment at the barns";
        }

        if (isAtHouse)
        {
            // Without an allowed turn or time left, the way leads to the lobby first, where the
            // next call decides whether to go home.
            bool isGoingOn = canvas.wheel.spinButton.isTurnAllowed && player.Now < end;
            player.Press(isGoingOn ? canvas.wheel.spinButton : canvas.lobbyButton);
            return isGoingOn ? "a turn for a barn" : "a way back to all barns";
        }

        // FindIndex gives -1 when the barns of all present partners are built. There may still be
        // a free plot then.
        int next = run.Scores.PartnerUserIds.ToList().FindIndex(partner => !run.IsBuilt(partner));
        bool isFree = run.Scores.PartnerUserIds.Count < canvas.meadow.plots.Count;
        if (player.Now >= end || (next < 0 && !isFree) || player.Player.GetPartnersSpinTokens() == 0)
        {
            player.Press(canvas.backButton);
            // Waits until the scene is gone, or until the back button is free again because the
            // press did not lead out.
            player.Game.RunUntil(() => !canvas.Exists() || HeadlessGame.CanClick(canvas.backButton), 60f);
            return "a way home from the barns";
        }

        // Plots are used in the order of the partners: with two partners and four plots, plots[2]
        // is invited to next. Without a free plot, next is at least 0, because the check above has
        // returned otherwise.
        player.Press(isFree ? canvas.meadow.plots[run.Scores.PartnerUserIds.Count].invitation : canvas.meadow.plots[next].press);
        player.Game.Run(1f);
        return isFree ? "an invitation" : "a way to a barn";
    }
}
