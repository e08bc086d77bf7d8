/*
 * Act carries the exchange through in one call, from selecting a card to confirming it, and
 * returns null without a joker popup or when a confirmation is already open.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Exchanges a joker for the first card in the list.</summary>
internal sealed class PickJokerCard : IHabit
{
    /// <summary>Comes before <see cref="FightDuels"/>, because a duel may have brought the joker.</summary>
    public int Place => 3;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Router.popUps.FindShown<JokerCardPopup>() is not { } jokers
            || player.Router.popUps.OpenPopups.OfType<CardChooseConfirmPopup>().Any())
            return null;

        // An interactable button needs no new selection. Otherwise a clickable card is awaited
        // first, for up to 30 seconds.
        if (!jokers.chooseButton.IsInteractable)
        {
            player.Game.RunUntil(() => FindCard(jokers) != null, 30f);
            player.Press(FindCard(jokers)!);
        }
        player.Press(jokers.chooseButton);
        // The confirmation has to be in the list before the next line, because First throws on an
        // empty sequence.
        player.Game.RunUntil(() =>
            player.Router.popUps.OpenPopups.OfType<CardChooseConfirmPopup>().FirstOrDefault() is { SceneObject.IsActiveInScene: true }, 30f);
        player.Press(player.Router.popUps.OpenPopups.OfType<CardChooseConfirmPopup>().First().confirmButton);
        return "a joker";
    }

    private static Button? FindCard(JokerCardPopup jokers) => jokers.SceneObject.GetAllBelow<CardItemSelectable>()
        .Where(item => item.SceneObject.IsActiveInScene).SelectMany(item => item.SceneObject.GetAllBelow<Button>())
        .FirstOrDefault(HeadlessGame.CanClick);
}
