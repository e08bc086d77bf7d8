using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Buys everything that the player's tokens can pay, as soon as the market's badge shows a number.</summary>
internal sealed class GoToMarket : IHabit
{
    /// <summary>After a failed call the badge's number may be wrong for a while.</summary>
    private static readonly TimeSpan betweenLooks = TimeSpan.FromMinutes(2);

    private DateTimeOffset nextLook;

    public int Place => 6;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Router.FindFront() is MesPopup market)
        {
            // A prize can open a popup of its own.
            player.Game.RunUntil(() => market.close!.IsInteractable || player.Router.FindFront() != market, 60f);
            if (player.Router.FindFront() != market)
                return "a prize from the market";

            Button? offer = market.Items.Select(item => item.priceButton!.button)
                .FirstOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
            offer?.SceneObject.GetAbove<ScrollView>()?.ScrollTo(offer);
            player.Press(offer ?? market.close!);
            return offer == null ? "enough of the market" : "something from the market";
        }

        if (player.Now < nextLook || player.Managers.All<MesManager>().FirstOrDefault(known => known.IsEventActive) is not { } open
            || !player.OpenBadge(open.LiveopsID + "Badge"))
            return null;

        nextLook = player.Now + betweenLooks;
        return "a look at the market";
    }
}
