/*
 * Adds points to a player's bar when a turn finds the parade treasure while the event is open. The
 * pillars offer that treasure only during the same time.
 */
using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>The server's side of a timed event with a bar. Only calendars of tests contain it.</summary>
internal sealed class SampleEvent(EventFrame frame, PointBars bars) : TimedEvent(frame, "Parade", "gae/event"), IActionListener, IOutcomeSource
{
    public const string TREASURE = "parade_treasure";

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        Open(player) != null ? new Dictionary<string, double> { [TREASURE] = 4 } : new Dictionary<string, double>();

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed { Found: TREASURE } turn || Open(player) is not { } run)
            return;

        Tolvik.GaeBaseServerData bar = EventContent.ReadBar(Template["GaeBase"]!);
        // The gain is worth times bet, so a treasure worth 5 at a bet of 3 adds 15. The cast makes
        // the product a long before it can overflow an int.
        BarGain gain = bars.Add(player, bar, Read<int>(player, run), (long)bar.WorthOf(TREASURE) * turn.Bet);
        Write(player, run, gain.Total);
        PointBars.Tell(turn, Id, gain);
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.GaeScore = Read<int>(pull.Player, run);
        return true;
    }
}
