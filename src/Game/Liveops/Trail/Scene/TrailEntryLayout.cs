namespace Kestrane.Ombrix;

[Asset("trailEntryPopup")]
internal sealed class TrailEntryLayout : EntryPopupLayout<GaePopup>
{
    protected override string Title => "Lotus river";
    protected override string PlayText => "Hop on!";
    protected override string Dye => "Trail";
    protected override string Sign => "TD";
    protected override bool HasTable => false;

    protected override void AddPicture(Rect scene)
    {
        scene.Image("TS").Sized(220f, 220f).At(Spot.BottomLeft, 30f, 22f).Stirs();
        scene.Image("balloon").Sized(210f, 210f).At(Spot.BottomRight, 36f, 40f);
    }

    protected override void Build(Rect panel, GaePopup popup)
    {
        base.Build(panel, popup);
        Label words = panel.Text("Drops on pillars bring more lotus.", Look.Body);
        words.Rect.SiblingIndex = popup.play.Transform.SiblingIndex;
    }
}
