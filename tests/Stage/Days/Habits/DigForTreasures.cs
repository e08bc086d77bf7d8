/*
 * Act does one step per call and returns a phrase for it, or null when there is nothing to do
 * here. A visit leads from the badge through the entry popup's play button into the scene, where
 * Look chooses what to press. Nothing is kept between calls, so each step is worked out anew from
 * the popups, managers and canvas.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Enters the event with buried treasures when its badge shows a number, and digs until its currency is used up.</summary>
internal sealed class DigForTreasures : IHabit
{
    public int Place => 4;

    public string? Act(SimulatedPlayer player)
    {
        PopUp? front = player.Router.popUps.FindShown();
        if (front is GaePopup { id: "fortunechaseEntryPopup" or "poppin_crazeEntryPopup" or "zezezerovudirizEntryPopup" } entry)
        {
            player.Press(entry.play);
            return "a way to the treasures";
        }

        if (player.Managers.All<FortuneChaseEventsManager>().Any(known => known.IsInScene))
        {
            if (front == null && player.Game.Host.Scenes.Find<ConnectionLostPopup>() == null)
                return Look(player, player.Game.Host.Scenes.Find<FortuneChaseCanvas>());
            // Leaves a popup that has a button to CloseNews; without one, the game runs on for
            // half a second.
            if (CloseNews.FindButton(player) != null)
                return null;

            player.Game.Run(0.5f);
            return "a moment at the treasures";
        }

        // OpenBadge comes last, so it is tried only during the visit and with some of the event's
        // currency left.
        return player.Now < player.EndOfVisit
            && player.Managers.All<FortuneChaseEventsManager>().FirstOrDefault(known => known.IsEventActive && known.IsAvailable()) is { } open
            && player.Player.GetCurrency(open.CurrencyItemId) > 0 && player.OpenBadge($"{open.LiveopsID}Badge")
                ? "a look at the treasures" : null;
    }

    private static string Look(SimulatedPlayer player, FortuneChaseCanvas? canvas)
    {
        // The first case that fits wins: with a counter of 0 and the next level's button active,
        // the player goes on instead of leaving. Otherwise a random interactable place is dug up.
        Button? next = canvas?.popUps.FindShown() is { } popup ? popup.actionButton
            : canvas is not { controls.IsInteractable: true } ? null
            : canvas.nextLevelButton.SceneObject.IsActive ? canvas.nextLevelButton
            : canvas.CurrencyCounter.Value == 0 ? canvas.backButton
            : canvas.board.places.Where(place => place.button.IsInteractable).Select(place => place.button)
                .OrderBy(_ => player.Luck.Next()).FirstOrDefault();
        if (next == null || !HeadlessGame.CanClick(next))
        {
            player.Game.Run(0.5f);
            return "a moment at the treasures";
        }

        player.Press(next);
        return "a look for a treasure";
    }
}
