using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>Lives of players who press anything, each with a day, a level and a purse of its own.</summary>
internal static class CarelessLife
{
    /// <summary>Each third round goes past the end of something.</summary>
    private const int ROUNDS = 15;

    private const int SEASON = 28;

    /// <summary>The day on which the calendar begins. Its seasons take turns with some events.</summary>
    private static readonly DateTimeOffset start = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    private static readonly string[] always = [Currencies.STEPS, Currencies.COINS, Currencies.GEMS, Currencies.BLUE_STARS];

    /// <summary>These belong to events, but nobody spends them.</summary>
    private static readonly string[] points = [Currencies.PASS_SAVINGS, Currencies.DAILY_POINTS];

    /// <summary>Plays a whole life, and returns the number of presses, and of things that ended or failed while the player was at them.</summary>
    /// <param name="seed">The seed of all luck. A failure names it.</param>
    /// <param name="callsFail">Whether the server fails over any one procedure in each round.</param>
    public static (int Presses, int Ends, SimulationException? Failure) Play(int seed, bool callsFail = false)
    {
        var luck = new Random(seed);
        bool isNew = luck.Next(10) == 0;
        using var player = new CarelessPlayer(
            seed, luck, start.AddMinutes(luck.Next(3 * SEASON * 24 * 60)), isNew, paysMoney: luck.Next(4) == 0, ChooseWorld(luck));
        try
        {
            player.Begin(isNew ? null : record => Equip(record, luck, player.LastLevel, player.EventCurrencies));
            for (int round = 1; round <= ROUNDS; round++)
            {
                if (callsFail)
                    player.LiveWithAFailingCall();
                else if (round % 3 == 0)
                    player.PassAnEnd();
                else
                    player.PressAnything(luck.Next(5, 60));
                if (luck.Next(4) == 0)
                    player.Restart(TimeSpan.FromMinutes(luck.Next(2) * luck.Next(24 * 60)));
                player.GoBackToBuilding();
                if (luck.Next(4) == 0)
                    player.Leave(luck.Next(36 * 3600));
            }

            return (player.Presses, player.Ends, null);
        }
        catch (Exception failure)
        {
            return (player.Presses, player.Ends, player.Explain(failure));
        }
    }

    /// <summary>Most players have our content. For others all events run at once, or everything comes from another publisher.</summary>
    private static Dictionary<string, string> ChooseWorld(Random luck) => TestContent.Chosen != null ? [] : luck.Next(6) switch
    {
        0 => new() { ["liveops/calendar"] = TestContent.CalendarOfEverything() },
        1 => OtherWorld.Content,
        _ => [],
    };

    private static void Equip(PlayerSession player, Random luck, int lastLevel, IEnumerable<string> ofEvents)
    {
        player.Level = luck.Next(1, lastLevel);
        foreach (string code in always.Concat(ofEvents.Except(points)))
            player.Balances[code] = luck.Next(3) switch { 0 => 0, 1 => luck.Next(60), _ => luck.Next(5_000) };
    }
}
