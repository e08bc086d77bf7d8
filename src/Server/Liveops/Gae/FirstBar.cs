namespace Kestrane.Server;

/// <summary>
/// Every player's first bar, two days long by their own clock. The game asks for it instead of the weekly one as long as the login says so,
/// and changes to the weekly one when this one's end has passed.
/// </summary>
internal sealed class FirstBar(EventFrame frame, PointBars bars, Boosters boosters, Content files, WeeklyBar next)
    : MissionBar(frame, bars, boosters, files, "TutorialGae", "gae/tutorial", "tutorial_gae_collectable"), ILoginStep
{
    private const string VARIABLE = "tutorial_gae";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) =>
        variables[VARIABLE] = Frame.Calendar.IsAhead(player, Id, Frame.Now) ? "true" : "false";

    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now) => Frame.Calendar.Find(player, Id, now);

    /// <summary>After its end, raids still count for this bar, unless the game shows the next one already.</summary>
    protected override EventRun? FindLate(PlayerSession player) => next.Told(player) == null ? base.FindLate(player) : null;
}
