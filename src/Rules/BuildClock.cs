namespace Kestrane.Rules;

/// <summary>Times of one building under construction.</summary>
/// <param name="Boosts">Boosts started so far, the running one included.</param>
/// <param name="BoostStart">Start of the latest boost; none if there never was one.</param>
public sealed record BuildClock(
    DateTimeOffset Start, int BuildSeconds, int Boosts, DateTimeOffset? BoostStart, int BoostSeconds, int BoostSpeed)
{
    public bool InBoost(DateTimeOffset now) => BoostStart is { } start && (now - start).TotalSeconds < BoostSeconds;

    /// <summary>Whole seconds left. A finished boost counts in full, the running one by the time it has run.</summary>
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
