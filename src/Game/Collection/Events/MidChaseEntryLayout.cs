namespace Kestrane.Ombrix;

/// <summary>Announces a chase: its rarest cards, and what completing them brings.</summary>
[Asset("midchase_entry_popup")]
internal sealed class MidChaseEntryLayout : PopupLayout<MidChaseEntryPopup>
{
    private const float HEIGHT = 500f, SIGN = 92f;

    private static readonly FannedCard[] fan =
    [
        new(new(282f, -38f), -15f, 236f), new(new(-282f, -38f), 15f, 236f), new(new(128f, 10f), -6f, 290f), new(new(-122f, 20f), 6f, 330f)
    ];

    protected override void Build(Rect panel, MidChaseEntryPopup popup)
    {
        panel.Ribbon("New cards!", "ribbonSet10");
        Rect place = panel.Area().Sized(Width, HEIGHT);
        place.Sunlight(430f);
        place.Fan(fan);
        panel.Text("Your album has room for more cards, for a short while only.", Look.Body);
        Rect goal = panel.Row(gap: 20f, padding: new(30f, 14f, 40f, 20f)).Background("card");
        goal.Image("chestGold").Sized(SIGN, SIGN).PictureId("popup_image").KeepsAspect = true;
        goal.Text("Find them all, and the album's grand prize grows!", Look.Strong).Sized(520f);
        popup.playButton = panel.MainButton("Show me", Look.Green);
    }
}
