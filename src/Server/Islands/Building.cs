using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A building that a player has bought.</summary>
/// <param name="BrokenBy">The last raider since the building was last intact.</param>
internal sealed record Building(
    DateTimeOffset Start, DateTimeOffset? BoostStart = null, int Boosts = 0, bool IsBuilt = false, bool IsBroken = false, Raider? BrokenBy = null)
{
    public int RemainingSeconds(int buildTime, IslandSettings settings, DateTimeOffset now) => IsBuilt
        ? 0
        : new BuildClock(Start, buildTime, Boosts, BoostStart, settings.BoostDuration, settings.BoostSpeed).RemainingSeconds(now);
}
