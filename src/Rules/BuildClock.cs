namespace Kestrane.Rules;

/// <summary>Calculates how long a building is still under construction.</summary>
/// <param name="Boosts">The number of boosts so far, including a running one.</param>
/// <param name="BoostStart">The start of the latest boost; null if there was none.</param>
public sealed record BuildClock(
    DateTimeOffset Start, int BuildSeconds, int Boosts, DateTimeOffset? BoostStart, int BoostSeconds, int BoostSpeed)
{
    public bool InBoost(DateTimeOffset now) => BoostStart is { } start && (now - start).TotalSeconds < BoostSeconds;

    /// <summary>Returns the whole seconds that are left. Finished boosts count in full, a running one only for the time since its start.</summary>
    public int RemainingSeconds(DateTimeOffset now)
    {
        double extraSpeed = BoostSpeed - 1;
        bool boosted = InBoost(now);

        double runningBoost = boosted ? Math.Truncate((now - BoostStart!.Value).TotalSeconds * extraSpeed) : 0;
        double finishedBoosts = (boosted ? Boosts - 1 : Boosts) * BoostSeconds * extraSpeed;
        double built = Math.Truncate((now - Start).TotalSeconds + finishedBoosts);

        return (int)Math.Clamp(BuildSeconds - runningBoost - built, 0, int.MaxValue);
    }
}
