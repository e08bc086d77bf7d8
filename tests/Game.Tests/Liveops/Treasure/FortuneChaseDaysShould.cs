using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>Whatever goes wrong on the way, each find is paid once, and the grand prize is reached.</summary>
public sealed class FortuneChaseDaysShould
{
    private static readonly (string Id, string Content, string At)[] events =
        [("FortuneChase", "treasure/chase", "2026-01-17T19:00:00Z"), ("ZezezeRovudiriz", "treasure/mine", "2026-01-27T19:00:00Z")];

    public static TheoryData<int, string, string, string> Days =>
        [.. from seed in Enumerable.Range(1, Length.Of(brief: 1, full: 6)) from known in events select (seed, known.Id, known.Content, known.At)];

    [Theory]
    [MemberData(nameof(Days))]
    public void EndWithTheGrandPrize(int seed, string id, string content, string at)
    {
        using var player = new SimulatedPlayer(
            seed, trouble: Trouble.All, at: at, prepare: record => record.Level = 8, content: new()
            {
                [content] = """{ "start": 150, "chance": 0.6 }""",
                ["cards"] = """{ "onPillars": 0, "jokers": 0 }""",
            });
        player.PlayDays(1);

        Assert.Equal(1, player.Server.Look(player.Player.GetPlayFabId(), record =>
            player.Server.Get<TimedEvents>().All.OfType<TreasureEvent>().Single(known => known.Id == id).Find(record)?.Phases));
    }
}
