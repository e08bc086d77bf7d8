using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Claims the season pass's presents as soon as its badge shows a number.</summary>
internal sealed class TendVine : IHabit
{
    /// <summary>Comes before <see cref="CloseNews"/>, which would close the pass.</summary>
    public int Place => 7;

    public string? Act(SimulatedPlayer player)
    {
        PopUp? front = player.Router.FindFront();
        if (front is { id: "last_chance" })
        {
            player.Press(front.close!);
            return "a last look at the vine";
        }

        if (front is not PassPopup vine)
            return player.OpenBadge("passBadge") ? "a look at the vine" : null;

        PassGift? ripe = vine.vine.leaves.SelectMany(leaf => (PassGift[])[leaf.free, leaf.golden]).FirstOrDefault(gift => gift.CanClaim);
        if (ripe == null)
        {
            player.Press(vine.close!);
            return "enough of the vine";
        }

        vine.scroll.ScrollTo(ripe);
        player.Press(ripe);
        return "a present from the vine";
    }
}
