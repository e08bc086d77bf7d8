using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public class PinataDaysShould
{
    private static readonly DateTimeOffset first = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    /// <summary>Each event with its content, and the evening of its next run's first day.</summary>
    public static TheoryData<string, string, string, int> Weekends
    {
        get
        {
            using var server = new StartedServer(TimeProvider.System);
            return
            [
                .. from seed in Enumerable.Range(1, Length.Of(brief: 1, full: 3))
                   from known in server.Get<TimedEvents>().All.OfType<HitEvent>()
                   let run = server.Get<EventCalendar>().Within(first, first.AddYears(1)).First(run => run.Id == known.Id)
                   select (known.Id, known.File, $"{run.Start.AddHours(7):s}Z", seed),
            ];
        }
    }

    /// <summary>Whatever goes wrong on the way, each prize is paid once, and the grand prize is reached.</summary>
    [Theory]
    [MemberData(nameof(Weekends))]
    public void EndWithTheGrandPrize(string id, string content, string at, int seed)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: Trouble.All, at: at, prepare: record => record.Level = 8, content: new()
            {
                [content] = """{ "start": 150 }""",
                ["cards"] = """{ "onPillars": 0, "jokers": 0 }""",
            });
        player.PlayDays(Length.Of(brief: 1, full: 3));

        // Events are closed in lite mode, in which the last visit may have ended.
        Assert.True(player.Server.Look(player.Player.GetPlayFabId(), record =>
        {
            player.Server.Get<LiteMode>().ExitLiteMode(record);
            return player.Server.Get<TimedEvents>().All.OfType<HitEvent>().Single(known => known.Id == id).IsComplete(record);
        }));
    }
}
