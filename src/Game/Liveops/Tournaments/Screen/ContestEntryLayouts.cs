namespace Kestrane.Ombrix;

/// <summary>Leads into a contest, and shows the points that are needed to join a leaderboard.</summary>
/// <param name="words">A sentence with {0} for the number of rivals.</param>
internal abstract class ContestEntryLayout(string title, string dye, string sign, string words, string more) : EntryPopupLayout<ContestEntryPopup>
{
    protected override string Title => title;
    protected override (string Goal, string More) Words => (words, more);
    protected override string Dye => dye;
    protected override string Sign => sign;
    protected override bool HasTable => true;

    protected override void Build(Rect panel, ContestEntryPopup popup)
    {
        base.Build(panel, popup);
        (popup.invitation, popup.words) = (popup.goal, words);
    }

    protected override void AddPicture(Rect scene) =>
        scene.Image(sign).Sized(250f, 250f).At(Spot.BottomLeft, 24f, 30f).Breathes().PictureId("popup_image");

    /// <summary>Shows the winner's prize beside the picture, below the medal that it comes with.</summary>
    protected override EntryPopupGrandPrizePanel AddGrandPrize(Rect scene)
    {
        Rect winner = scene.Column(gap: 4f).At(Spot.TopRight, 56f, 48f);
        winner.Image("medalGold").Sized(116f, 116f);
        EntryPopupGrandPrizePanel first = winner.With<EntryPopupGrandPrizePanel>();
        first.prizePanel = winner.PrizesWithin(136f, 430f);
        return first;
    }
}

/// <summary>Shows the sources of points to players who are on a leaderboard.</summary>
internal abstract class ContestInfoLayout(string title, string dye, string sign)
    : ContestEntryLayout(title, dye, sign, "More points, a better place!", "This is what brings them:")
{
    protected override string PlayText => "Got it!";

    protected override void Build(Rect panel, ContestEntryPopup popup)
    {
        base.Build(panel, popup);
        popup.isCanBeOverlay = true;
    }
}

[Asset("tournamentEntry")]
internal sealed class CupEntryLayout()
    : ContestEntryLayout("Harvest cup", "Cup", "trophy", "Fill the bar to meet {0}!", "Treasures on pillars and raids bring points.");

[Asset("tournamentRaceEntry")]
internal sealed class RaceEntryLayout()
    : ContestEntryLayout("Harbour race", "Race", "boat", "Fill the bar to race {0}!", "Treasures on pillars and raids bring points.");

[Asset("tournamentInfo")]
internal sealed class CupInfoLayout() : ContestInfoLayout("Harvest cup", "Cup", "trophy");

[Asset("tournamentRaceInfo")]
internal sealed class RaceInfoLayout() : ContestInfoLayout("Harbour race", "Race", "boat")
{
    protected override bool HasBar => false;
}
