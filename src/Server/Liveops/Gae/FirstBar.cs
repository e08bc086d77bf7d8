namespace Kestrane.Server;

/// <summary>
/// Every player's first bar, which runs by their own calendar. The game asks for it instead of the weekly one while the login's
/// variables say so, and changes to the weekly one at its end.
/// </summary>
internal sealed class FirstBar : MissionBar, ILoginStep
{
    private const string VARIABLE = "tutorial_gae", DURATION = "duration";

    private readonly WeeklyBar next;

    public FirstBar(EventFrame frame, PointBars bars, Boosters boosters, Content files, WeeklyBar next)
        : base(frame, bars, boosters, files, "TutorialGae", "gae/tutorial", "tutorial_gae_collectable")
    {
        this.next = next;
        if (Template["config"]?[DURATION]?.GetValue<int>() is > 0 and var seconds)
            frame.Calendar.SetLength(Id, TimeSpan.FromSeconds(seconds));
    }

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) =>
        variables[VARIABLE] = Frame.Calendar.IsAhead(player, Id, Frame.Now) ? "true" : "false";

    /// <summary>The game ends the bar by itself, this many seconds after the player has reached its level.</summary>
    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.Configuration["config"]![DURATION] = (int)Frame.Calendar.LengthOf(Id).TotalSeconds;
        return base.Describe(pull, run, entry);
    }

    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now) => Frame.Calendar.Find(player, Id, now);

    /// <summary>Returns the run that has just ended, for raids that still count for it. Null if the game shows the next bar already.</summary>
    protected override EventRun? FindLate(PlayerSession player) => next.Told(player) == null ? base.FindLate(player) : null;
}
