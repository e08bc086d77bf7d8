namespace Kestrane.Server;

/// <summary>
/// Every player's first bar, which takes two days by their own calendar. The game asks for it instead of the weekly one while the login's
/// variables say so, and changes to the weekly one at its end.
/// </summary>
internal sealed class FirstBar(EventFrame frame, PointBars bars, Boosters boosters, Content files, WeeklyBar next)
    : MissionBar(frame, bars, boosters, files, "TutorialGae", "gae/tutorial", "tutorial_gae_collectable"), ILoginStep
{
    private const string VARIABLE = "tutorial_gae";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) =>
        variables[VARIABLE] = Frame.Calendar.IsAhead(player, Id, Frame.Now) ? "true" : "false";

    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now) => Frame.Calendar.Find(player, Id, now);

    /// <summary>Returns the run that has just ended, for raids that still count for it. Null if the game shows the next bar already.</summary>
    protected override EventRun? FindLate(PlayerSession player) => next.Told(player) == null ? base.FindLate(player) : null;
}
