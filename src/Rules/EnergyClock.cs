namespace Kestrane.Rules;

/// <summary>
/// Steps that come back with time. The clock's anchor is the moment from which the running period counts; it is set when
/// the balance falls below the cap, and each grant moves it on by the whole periods it used, so no second is lost or paid twice.
/// </summary>
/// <param name="Cap">Balance up to which steps come back.</param>
/// <param name="PeriodSeconds">Length of one period.</param>
/// <param name="StepsPerPeriod">Steps that one period is worth.</param>
public sealed record EnergyClock(int Cap, int PeriodSeconds, int StepsPerPeriod)
{
    /// <summary>
    /// How much earlier than its own clock allows the server accepts a grant, because it gets a turn's report seconds after the turn's start.
    /// </summary>
    public const int TOLERANCE_SECONDS = 15;

    /// <summary>Whole seconds on the clock; 0 while the balance is full.</summary>
    public int Elapsed(DateTimeOffset anchor, DateTimeOffset now, long balance) =>
        balance >= Cap ? 0 : (int)Math.Clamp((now - anchor).TotalSeconds, 0, int.MaxValue);

    /// <summary>Steps that the elapsed time is worth, up to the cap; 0 when nothing is due.</summary>
    public long Due(int elapsedSeconds, long balance) =>
        Math.Clamp(elapsedSeconds / PeriodSeconds * (long)StepsPerPeriod, 0, Math.Max(0, Cap - balance));

    /// <summary>Seconds until the running period ends.</summary>
    public int SecondsToNext(int elapsedSeconds) => PeriodSeconds - elapsedSeconds % PeriodSeconds;

    /// <summary>The most that the server grants for a request, whatever was asked for.</summary>
    public long Allowed(long asked, int elapsedSeconds, long balance) =>
        Math.Clamp(asked, 0, Due((int)Math.Min((long)elapsedSeconds + TOLERANCE_SECONDS, int.MaxValue), balance));

    /// <summary>The anchor after a grant: moved on by the periods of the granted steps. Time beyond a full balance doesn't count.</summary>
    public DateTimeOffset AfterGrant(DateTimeOffset anchor, DateTimeOffset now, long granted, long balance) =>
        balance >= Cap ? now : anchor.AddSeconds((granted + StepsPerPeriod - 1) / StepsPerPeriod * PeriodSeconds);

    /// <summary>
    /// The anchor after a turn: a full player's clock starts with the turn that leaves the cap. When that began is only the
    /// game's word, so it can't reach back into time that has been paid already, or in which the player was seen full.
    /// </summary>
    public DateTimeOffset AfterTurn(DateTimeOffset anchor, DateTimeOffset now, int secondsSinceStart, long before, long after)
    {
        if (after >= Cap)
            return now;
        if (before < Cap)
            return anchor;

        DateTimeOffset start = now.AddSeconds(-Math.Max(0, secondsSinceStart));
        return start > anchor ? start : anchor;
    }
}
