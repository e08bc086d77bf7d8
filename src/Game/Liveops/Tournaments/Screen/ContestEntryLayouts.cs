namespace Kestrane.Ombrix;

/// <summary>Leads into a contest, and shows the points that are needed to join a leaderboard.</summary>
internal abstract class ContestEntryLayout(string title, string dye, string sign, string words) : EntryPopupLayout<ContestEntryPopup>
{
    protected override string Title => title;
    protected override string Dye => dye;
    protected override string Sign => sign;

    protected override void Build(Rect panel, ContestEntryPopup popup)
    {
        base.Build(panel, popup);
        IReadOnlyList<Label> labels = panel.SceneObject.GetAllBelow<Label>();
        (popup.title, popup.invitation, popup.words) = (labels.First(label => label.Text == title), labels.First(label => label.Text == words), words);
    }

    protected override void AddPicture(Rect scene)
    {
        scene.Image(sign).Sized(210f, 210f).At(Spot.BottomLeft, 28f, 84f).Stirs().PictureId("popup_image");
        scene.Chip().At(Spot.Bottom, y: 14f).Text(words, Look.Caption with { Size = 36f });
    }

    /// <summary>Shows the winner's prize.</summary>
    protected override EntryPopupGrandPrizePanel AddGrandPrize(Rect scene)
    {
        Rect row = scene.Row(gap: 20f).At(Spot.TopRight, 36f, 82f);
        row.Image("medalGold").Sized(120f, 120f);
        EntryPopupGrandPrizePanel first = row.With<EntryPopupGrandPrizePanel>();
        first.prizePanel = row.PrizesWithin(120f, 430f);
        return first;
    }
}

/// <summary>Shows the sources of points to players who are on a leaderboard.</summary>
internal abstract class ContestInfoLayout(string title, string dye, string sign) : ContestEntryLayout(title, dye, sign, "More points, a better place!")
{
    protected override string PlayText => "Got it!";

    protected override void Build(Rect panel, ContestEntryPopup popup)
    {
        base.Build(panel, popup);
        popup.isCanBeOverlay = true;
    }
}

[Asset("tournamentEntry")]
internal sealed class CupEntryLayout() : ContestEntryLayout("Harvest cup", "Cup", "trophy", "Fill the bar and meet {0}!");

[Asset("tournamentRaceEntry")]
internal sealed class RaceEntryLayout() : ContestEntryLayout("Harbour race", "Race", "boat", "Fill the bar and sail against {0}!");

[Asset("tournamentInfo")]
internal sealed class CupInfoLayout() : ContestInfoLayout("Harvest cup", "Cup", "trophy");

[Asset("tournamentRaceInfo")]
internal sealed class RaceInfoLayout() : ContestInfoLayout("Harbour race", "Race", "boat");
