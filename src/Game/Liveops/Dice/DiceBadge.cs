namespace Kestrane.Ombrix;

/// <summary>The event's badge, which tells the golden board from the first one.</summary>
public sealed class DiceBadge : TournamentBadge
{
    public readonly SceneEvent OnGoldenIntroductionStart = new(), OnRegularEvent = new(), OnGoldenEvent = new();

    public void ShowBoard(bool isGolden) => (isGolden ? OnGoldenEvent : OnRegularEvent).Raise();

    public void GoldenIntroductionStart() => OnGoldenIntroductionStart.Raise();
}
