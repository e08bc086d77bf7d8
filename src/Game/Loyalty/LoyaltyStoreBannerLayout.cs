/*
 * Builds the banner as a card with a medal on the left and two lines of text on the right. A click
 * only plays a sound here; whoever shows the banner has to add the handler that opens the page.
 */
namespace Kestrane.Ombrix;

/// <summary>A banner in the store that leads to the program's page.</summary>
internal sealed class LoyaltyStoreBannerLayout : CanvasLayout<Interactable>
{
    protected override void Build(Rect root, Interactable banner)
    {
        root.Sized(1016f, 200f).Background("cardGold").PictureId("banner");
        root.With<DynamicImageHolder>();
        banner.clickButton = root.With<Button>();
        banner.OnClick.Add(root.Sound("tap").Play);
        root.Image("medalGold").Sized(150f, 150f).At(Spot.Left, 36f, 4f).Breathes().PictureId("club_sign");
        Rect words = root.Column(gap: 4f).Sized(740f, 0f).At(Spot.Right, 48f, 4f);
        words.Text("Island Club", Look.Heading);
        words.Text("Your points buy gifts!", Look.Strong);
    }
}
