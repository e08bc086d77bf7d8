namespace Kestrane.Stage;

/// <summary>Looks how a contest has ended as soon as its badge has a mark.</summary>
internal sealed class CollectResults : IHabit
{
    private static readonly string[] badges = ["TournamentABadge", "TournamentBBadge"];

    public int Place => 7;

    public string? Act(SimulatedPlayer player) => badges.Any(player.OpenBadge) ? "a look at a result" : null;
}
