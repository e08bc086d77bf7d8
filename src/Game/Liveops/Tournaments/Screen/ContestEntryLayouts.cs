namespace Kestrane.Ombrix;

/// <summary>Leads into a contest: so many points are missing for a place on a board.</summary>
internal abstract class ContestEntryLayout(string title, string dye, string sign, string words) : EntryPopupLayout<GaePopup>
{
    protected override string Title => title;
    protected override string Dye => dye;
    protected override string Sign => sign;

    protected override void AddPicture(Rect scene)
    {
        foreach ((string medal, float x) in new[] { ("medalSilver", -240f), ("medalBronze", 240f) })
            scene.Image(medal).Sized(150f, 150f).At(Spot.Bottom, x, 88f);
        scene.Image(sign).Sized(220f, 220f).At(Spot.Bottom, y: 76f).Stirs();
        scene.Chip().At(Spot.Bottom, y: 14f).Text(words, Look.Caption with { Size = 36f });
    }
}

[Asset("tournamentEntry")]
internal sealed class CupEntryLayout() : ContestEntryLayout("Harvest cup", "Cup", "trophy", "Fill the bar and meet 19 others!");

[Asset("tournamentRaceEntry")]
internal sealed class RaceEntryLayout() : ContestEntryLayout("Harbour race", "Race", "boat", "Fill the bar and sail against 4 others!");
