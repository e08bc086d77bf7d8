namespace Kestrane.Ombrix;

/// <summary>The popup of the board's mission bar.</summary>
[Asset("gae")]
internal sealed class GaePopupLayout : EntryPopupLayout<GaePopup>
{
    private static readonly (string Picture, float X, float Y, float Size)[] harvest =
    [
        ("Cards/card_1_2", -300f, 24f, 150f), ("strawberry", 306f, 20f, 130f), ("Cards/card_1_3", -190f, 2f, 200f), ("honey", 196f, 10f, 176f),
    ];

    protected override string Title => "Harvest time";

    protected override void Build(Rect panel, GaePopup popup)
    {
        base.Build(panel, popup);
        panel.Text("Build bridges to fill the bar and win its prizes!", Look.Body).Transform.SiblingIndex = popup.gaeRewardsTable!.Transform.SiblingIndex;
    }

    protected override void AddPicture(Rect scene)
    {
        foreach ((string picture, float x, float y, float size) in harvest)
            scene.Image(picture).Sized(size, size).At(Spot.Bottom, x, y);
        scene.Image("chestGold").Sized(300f, 300f).At(Spot.Bottom, y: 14f).Stirs().PictureId("popup_image");
    }
}
