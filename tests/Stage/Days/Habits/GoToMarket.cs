using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Buys whatever her tokens are enough for, as soon as the market's badge has a number.</summary>
internal sealed class GoToMarket : IHabit
{
    public int Place => 6;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Router.popUps.OpenPopups.FirstOrDefault() is MesPopup { SceneObject.IsActiveInScene: true } market)
        {
            player.Game.RunUntil(() => market.close!.IsInteractable || !market.SceneObject.IsActiveInScene, 60f);
            Button? offer = market.items.Select(item => item.priceButton!.button)
                .FirstOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
            player.Press(offer ?? market.close!);
            return offer == null ? "enough of the market" : "something from the market";
        }

        if (player.Board.IsTurnInProgress || player.Board.IsGrantingGaeInProgress || player.Router.popUps.OpenPopupsAmount > 0
            || player.Router.popUps.HasEventsInStack()
            || player.Managers.All<MesManager>().FirstOrDefault(known => known.IsEventActive) is not { } open
            || player.Router.Find<Sticker>(open.LiveopsID + "Badge") is not { badge.IsShown: true, SceneObject.IsActiveInScene: true } badge
            || !HeadlessGame.CanClick(badge))
            return null;

        player.Press(badge);
        player.Game.Run(1f);
        return "a look at the market";
    }
}
