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

        return player.Managers.All<MesManager>().FirstOrDefault(known => known.IsEventActive) is { } open && player.OpenBadge(open.LiveopsID + "Badge")
            ? "a look at the market" : null;
    }
}
