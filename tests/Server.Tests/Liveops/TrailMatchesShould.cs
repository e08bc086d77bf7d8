using System.Text.Json.Nodes;

namespace Kestrane.Server.Tests;

public sealed class TrailMatchesShould : IAsyncLifetime
{
    private static readonly MatchRequest spin = new(1, new JsonObject { ["bet"] = 1 });

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public ValueTask InitializeAsync() => Start();

    private async ValueTask Start(Func<string, string, string>? changeContent = null)
    {
        server = await RunningServer.Start(changeContent: changeContent);
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 6, 19, 0, 0, TimeSpan.Zero));
        player = await Traveller("player");
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task MoveOnceForOneSpinHoweverManyAskAtTheSameTime()
    {
        string match = await Begin(player);
        await server.Change(player, record => record.Balances["TS"] = 1);
        bool[] moved = await Task.WhenAll(Enumerable.Range(0, 6).Select(async _ =>
        {
            try
            {
                await server.Change(player, record => Matches.Handle(record, match, spin));
                return true;
            }
            catch (Refusal)
            {
                return false;
            }
        }));

        Assert.Single(moved, isMoved => isMoved);
        Assert.InRange(await Locate(player), 1, 30);
    }

    /// <summary>A match takes moves only from its own player, and none once a newer match has replaced it.</summary>
    [Fact]
    public async Task RefuseMatchesOfOtherPlayers()
    {
        TestPlayer stranger = await Traveller("stranger");
        string old = await Begin(player), match = await Begin(player);
        await Begin(stranger);
        await server.Change(stranger, record => Assert.Null(
            Matches.Handle(record, match, spin) ?? Matches.Join(record, match) ?? Matches.Reopen(record, match, "Trail")));
        await server.Change(player, record => Assert.Null(Matches.Handle(record, old, spin)));
        Assert.Equal((0, 0), (await Locate(player), await Locate(stranger)));
    }

    /// <summary>Without multipliers in the content, the prizes are the same on all levels.</summary>
    [Fact]
    public async Task PayPrizesWithoutMultipliers()
    {
        await server.DisposeAsync();
        await Start((file, text) => file == Path.Combine("trail", "event.json")
            ? text.Replace("\"vcmultipliers_id\": \"by_island\",", "", StringComparison.Ordinal) : text);
        string match = await Begin(player);
        for (int i = 0; i < 3; i++)
            await server.Change(player, record => Matches.Handle(record, match, spin));
        Assert.InRange(await Locate(player), 3, 90);
    }

    /// <summary>The content has changed during the run: there were more phases before.</summary>
    [Fact]
    public async Task GoOnInTheLastPhaseThatTheContentStillHas()
    {
        await server.Change(player, record =>
        {
            LotusTrail trail = server.Get<LotusTrail>();
            (EventRun run, LotusTrail.Progress progress) = trail.Find(record)!.Value;
            trail.Save(record, run, progress with { Phase = 4 });
        });
        Assert.Equal(3, (await player.Pull(["Trail"]))["Trail"].GetProperty("chain_index").GetInt32());
        string match = await Begin(player);
        await server.Change(player, record => Matches.Handle(record, match, spin));
        Assert.InRange(await Locate(player), 1, 30);
    }

    private TrailMatches Matches => server.Get<TrailMatches>();

    private async Task<TestPlayer> Traveller(string device)
    {
        TestPlayer traveller = await server.LogIn(device);
        await server.Change(traveller, record => record.Level = 8);
        await traveller.Pull(["Trail"]);
        return traveller;
    }

    private static Task<string> Begin(TestPlayer traveller) =>
        traveller.Call("CreateMinigame", new { version = "1", platform = "Android", ticketId = "trail_event" });

    private Task<int> Locate(TestPlayer traveller) =>
        server.Look(traveller, record => server.Get<LotusTrail>().Find(record)!.Value.Progress.Location);
}
