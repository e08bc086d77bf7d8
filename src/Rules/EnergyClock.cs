namespace Kestrane.Rules;

/// <summary>
/// Calculates how energy regenerates. The anchor is the start of the running period. It is set when the balance falls below the cap, and each
/// grant moves it on by the whole periods that were paid, so that no second is lost or paid twice.
/// </summary>
/// <param name="Cap">The balance up to which energy regenerates.</param>
/// <param name="PeriodSeconds">The length of a period.</param>
/// <param name="StepsPerPeriod">The energy that regenerates in a period.</param>
public sealed record EnergyClock(int Cap, int PeriodSeconds, int StepsPerPeriod)
{
    /// <summary>
    /// How many seconds before the end of a period the server accepts a grant. It needs this tolerance because it receives a turn's report
    /// only seconds after the turn's start.
    /// </summary>
    public const int TOLERANCE_SECONDS = 15;

    /// <summary>Returns the whole seconds since the anchor; 0 while the energy is full.</summary>
    public int Elapsed(DateTimeOffset anchor, DateTimeOffset now, long balance) =>
        balance >= Cap ? 0 : (int)Math.Clamp((now - anchor).TotalSeconds, 0, int.MaxValue);

    /// <summary>Returns the energy that has regenerated in the elapsed time, up to the cap.</summary>
    public long Due(int elapsedSeconds, long balance) =>
        Math.Clamp(elapsedSeconds / PeriodSeconds * (long)StepsPerPeriod, 0, Math.Max(0, Cap - balance));

    /// <summary>Returns the seconds until the running period ends.</summary>
    public int SecondsToNext(int elapsedSeconds) => PeriodSeconds - elapsedSeconds % PeriodSeconds;

    /// <summary>Returns how much energy the server grants: the requested amount, but at most what can have regenerated.</summary>
    public long Allowed(long asked, int elapsedSeconds, long balance) =>
        Math.Clamp(asked, 0, Due((int)Math.Min((long)elapsedSeconds + TOLERANCE_SECONDS, int.MaxValue), balance));

    /// <summary>Returns the anchor after a grant. It moves on by the granted periods; time after the energy is full doesn't count.</summary>
    public DateTimeOffset AfterGrant(DateTimeOffset anchor, DateTimeOffset now, long granted, long balance) =>
        balance >= Cap ? now : anchor.AddSeconds((granted + StepsPerPeriod - 1) / StepsPerPeriod * PeriodSeconds);

    /// <summary>
    /// Returns the anchor after a turn. If the energy was full, regeneration starts with the turn. The server can't check the turn's start,
    /// so the anchor never lies before the last one: that time was paid already, or the energy was full then.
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
