/*
 * Builds the popup for a full set: the table of cards, and at its centre the set's tile, the
 * prizes and the button, which SetCompletePopup hides until the cards have flown together. The
 * variant for a friend's card reuses all of this under another asset name.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows all cards of the set, then the set with its prizes.</summary>
[Asset("setComplete")]
internal class SetCompleteLayout : CanvasLayout<SetCompletePopup>
{
    private const float CARD_WIDTH = 250f, PRIZE_SIZE = 200f, TILE_GROWTH = 1.35f;

    protected override void Build(Rect root, SetCompletePopup popup)
    {
        // GetType gives the class that is really built, so the derived layout gets the id from its
        // own attribute and not from this one.
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.Fades();
        popup.standsAlone = true;
        root.Fill().Shade();
        popup.light = root.StageLight(2300f).At(Spot.Middle, y: 170f);
        popup.table = root.Add(new CardTableLayout(CARD_WIDTH, columns: 3, lines: 3, gap: 14f)).At(Spot.Middle, y: 10f);
        popup.cardLayout = new CardItemLayout<CardItem>(CARD_WIDTH);

        Rect middle = root.Area().At(Spot.Middle, y: 170f);
        middle.SetScale(TILE_GROWTH);
        popup.setOfCollection = middle.Add(new SetTileLayout(leadsToCards: false)).PopsIn().Hidden();
        root.Banner("Set complete!", width: 860f).At(Spot.Middle, y: 640f).PopsIn();
        popup.prizePanel = root.Area().At(Spot.Middle, y: -260f).Prizes(PRIZE_SIZE).PopsIn();
        popup.claimButton = root.MainButton("Collect", Look.Green).At(Spot.Middle, y: -560f).PopsIn();
        // Added last and as large as the popup, so it lies over the claim button too.
        // SetCompletePopup hides it before the prize can be collected.
        popup.hurry = root.Button().Fill();

        // Claiming also closes the popup. Other listeners of OnClickClaim hand out nothing here.
        popup.OnClickClaim.Add(popup.OnClosButtonClick);
    }
}

/// <summary>The popup for a set that was completed by a friend's card.</summary>
[Asset("setCompleteITrading")]
internal sealed class SetCompletedByFriendLayout : SetCompleteLayout
{
    protected override void Build(Rect root, SetCompletePopup popup)
    {
        base.Build(root, popup);
        // The one difference from the base layout, besides the id.
        popup.isCanBeOverlay = true;
    }
}
