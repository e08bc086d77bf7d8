/*
 * Builds two popups around the same GaePopup component: one shows the harvest scene with a chest,
 * the other explains where points come from. Both set the words and switches that EntryPopupLayout
 * asks for and draw their own picture. Each Build runs the base version first and then sets what
 * is particular to its popup.
 */
namespace Kestrane.Ombrix;

/// <summary>The popup of the board's mission bar.</summary>
[Asset("gae")]
internal sealed class GaePopupLayout : EntryPopupLayout<GaePopup>
{
    /// <summary>
    /// X and Y are offsets from the scene's bottom spot, and Size is both width and height: "honey"
    /// becomes a 176 by 176 picture at (196, 10).
    /// </summary>
    private static readonly (string Picture, float X, float Y, float Size)[] harvest =
    [
        ("Cards/card_1_2", -300f, 24f, 150f), ("strawberry", 306f, 20f, 130f), ("Cards/card_1_3", -190f, 2f, 200f), ("honey", 196f, 10f, 176f),
    ];

    protected override string Title => "Harvest week";
    protected override (string Goal, string More) Words => ("Fill the bar, win its prizes!", "Treasures on pillars and raids bring points.");

    protected override void Build(Rect panel, GaePopup popup)
    {
        base.Build(panel, popup);
        popup.info = panel.RoundButton(Look.Info).At(Spot.TopLeft, -20f, -28f);
    }

    protected override void AddPicture(Rect scene)
    {
        foreach ((string picture, float x, float y, float size) in harvest)
            scene.Image(picture).Sized(size, size).At(Spot.Bottom, x, y);
        // Only the chest has a picture id, so the harvest pictures around it can't be addressed by
        // one. The info popup gives its chest the same id.
        scene.Image("chestGold").Sized(300f, 300f).At(Spot.Bottom, y: 14f).Stirs().PictureId("popup_image");
    }
}

/// <summary>Lists what brings points for the mission bar.</summary>
[Asset("gaeInfo")]
internal sealed class GaeInfoLayout : EntryPopupLayout<GaePopup>
{
    protected override string Title => "Harvest week";
    protected override (string Goal, string More) Words => ("More points, more prizes!", "This is what brings them:");
    protected override string PlayText => "Got it!";
    protected override bool HasBar => false;
    protected override bool HasTable => true;

    protected override void Build(Rect panel, GaePopup popup)
    {
        base.Build(panel, popup);
        popup.isCanBeOverlay = true;
    }

    protected override void AddPicture(Rect scene) => scene.Image("chestGold").Sized(300f, 300f).At(Spot.Middle).Breathes().PictureId("popup_image");
}
