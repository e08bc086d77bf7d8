using Kestrane.Rules;
using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public class PinataDaysShould
{
    private static readonly (string Id, string Content, string At)[] events =
    [
        ("Pinata", "pinata/donkey", "2026-01-10T19:00:00Z"), ("HiddenChest", "pinata/chest", "2026-02-07T19:00:00Z"),
        ("JackInTheBox", "pinata/jack", "2026-01-31T19:00:00Z"),
    ];

    public static TheoryData<string, string, string, int> Weekends =>
    [
        .. from seed in Enumerable.Range(1, Length.Of(brief: 1, full: 3))
        from known in events.Take(Length.Of(brief: 1, full: events.Length))
        select (known.Id, known.Content, known.At, seed),
    ];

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
