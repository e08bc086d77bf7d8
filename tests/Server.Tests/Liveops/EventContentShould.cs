/*
 * Checks the content of the events against the rest of the game's data: ids, currencies, pictures
 * and the size of prizes. Three tests start a server and read its services, and two of them use
 * Fields to find prizes at any depth of an event's JSON template. The last test needs no server
 * and feeds broken bars to BarRules.Check.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class EventContentShould
{
    /// <summary>A misspelt id in the content makes a prize vanish, or an event never begin.</summary>
    [Fact]
    public async Task NameOnlyThingsThatExist()
    {
        await using RunningServer server = await RunningServer.Start();
        Catalog catalog = server.Get<Catalog>();
        HashSet<string> currencies = [.. server.Get<Content>().Get<NewPlayerFile>("new-player").Currencies];
        var plan = server.Get<Content>().Get<CalendarFile>("liveops/calendar");
        // No duplicates are removed from the plan, so an id that is planned twice fails the
        // comparison below, just like one without an event or an event that nothing plans.
        string[] planned = [.. plan.Runs.SelectMany(run => run.Ids), .. plan.Daily.Select(daily => daily.Id), .. plan.Own.Select(own => own.Id)];

        // The first animal challenge isn't on this calendar; other content may give it to each player at a time of their own.
        Assert.Equal(planned.Append("TutorialAnimalChallenge").Order(), server.Get<TimedEvents>().All.Select(known => known.Id).Order());
        Assert.All(server.Get<TimedEvents>().All, known =>
        {
            Assert.True(known.Currency == null || currencies.Contains(known.Currency), known.Currency);
            Assert.All(Fields(known.Template), field =>
            {
                if (field.Key == "bundle_id" && field.Value!.GetValue<string>() is { Length: > 0 } bundle)
                    Assert.True(catalog.Has(bundle), $"The catalog lacks {bundle}, a prize of {known.Id}.");
                if (field.Key == "virtual_currencies")
                    Assert.Subset(currencies, field.Value!.AsObject().Select(amount => amount.Key).ToHashSet());
            });
        });
    }

    /// <summary>Without the right sprite, offers and bars show a gift in place of the event's currency.</summary>
    [Theory]
    [InlineData("Trail")]
    [InlineData("Partners")]
    [InlineData("Rocket")]
    [InlineData("Dice")]
    public async Task GiveTheirCurrencyAPicture(string id)
    {
        await using RunningServer server = await RunningServer.Start();
        DateTimeOffset now = server.Clock.GetUtcNow();
        // Moves the clock to the next start of this event, so that the pull below contains its
        // entry. If no run starts within a year, First throws.
        server.Clock.SetUtcNow(server.Get<EventCalendar>().Within(now, now.AddYears(1)).First(run => run.Id == id && run.Start > now).Start);
        TestPlayer player = await server.LogIn("player");
        await server.Change(player, record => record.Level = 9);
        // Part of the entry is JSON written as text inside JSON, so its quotes are escaped.
        // Without the backslashes, one pattern fits both layers.
        string told = (await player.Pull([id]))[id].ToString().Replace("\\", "");
        string? currency = server.Get<TimedEvents>().All.Single(known => known.Id == id).Currency;
        Assert.Single(Regex.Matches(told, $"currency_sprite\",\\s*\"image_address\":\\s*\"{currency}\""));
    }

    /// <summary>The largest prize of each event pays for at least one building, on every island.</summary>
    [Fact]
    public async Task PayForAHouse()
    {
        string[] ids =
        [
            "Trail", "Dice", "Partners", "Pinata", "HiddenChest", "JackInTheBox", "FortuneChase", "ZezezeRovudiriz", "TournamentA", "Duel",
            "SeasonPass",
        ];
        await using RunningServer server = await RunningServer.Start();
        IslandStores islands = server.Get<IslandStores>();
        VCMultipliersConfig multipliers = server.Get<Prizes>().Multipliers;
        Assert.All(server.Get<TimedEvents>().All.Where(known => ids.Contains(known.Id)), known =>
        {
            // The largest amount of coins anywhere in the template stands for the main prize; an
            // event with no coins at all makes Max throw.
            long most = Fields(known.Template).Where(field => field.Key == "CN").Max(field => field.Value!.GetValue<long>());
            // The second argument is a count, so the levels end at MaxLevel - 1: a MaxLevel of 30
            // gives 22 levels, 8 to 29. The scaled prize must buy the cheapest item of the island,
            // yet not exceed half of what Price gives for it.
            Assert.All(Enumerable.Range(8, islands.MaxLevel - 8), level => Assert.InRange(
                PrizeScaling.Scale(multipliers, Prizes.BY_ISLAND, level, "CN", most),
                islands[level].Items.Min(item => item.VirtualCurrencyPrices["CN"]), islands.Price(level) / 2));
        });
    }

    /// <summary>With each of these mistakes the game would pay other prizes than it shows, or hang.</summary>
    [Theory]
    [InlineData("""{ "missions": [] }""", "no missions")]
    [InlineData("""{ "missions": [{ "goal": 0, P }], "loopLastMission": true }""", "the goal 0 comes after 0")]
    [InlineData("""{ "missions": [{ "goal": 9, P, "milestones": [{ "goal": 9, P }] }] }""", "the goal 9 comes after 9")]
    [InlineData("""{ "missions": [{ "goal": 9, P }, { "goal": 9, P }] }""", "isn't the largest")]
    [InlineData("""{ "missions": [{ "goal": 9, "prize_bundle": { "virtual_currencies": { "TS": 1 } } }] }""", "lacks a prize or its backup")]
    [InlineData("""{ "missions": [{ "goal": 9, P }], "rewards": [{ "id": "attack", "value": 1 }] }""", "name different sources")]
    [InlineData("""{ "missions": [{ "goal": 9, P }], "vcmultipliers_id": "unknown" }""", "no multipliers")]
    public void RefuseBarsThatCantWork(string bar, string problem)
    {
        const string PRIZES =
            """ "prize_bundle": { "virtual_currencies": { "ST": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } """;
        var multipliers = new VCMultipliersConfig();
        // A P with a space before it stands for a valid prize and its backup, so each row shows
        // just its own mistake. The row with the lacking backup spells out its prize instead.
        var data = JsonSerializer.Deserialize<GaeBaseServerData>(bar.Replace(" P", PRIZES))!;

        Assert.Contains(problem, Assert.Throws<InvalidDataException>(() => BarRules.Check(data, multipliers)).Message);
    }

    /// <summary>
    /// Gives the fields of an object first and then those inside their values: { "a": [{ "CN": 5 }]
    /// } gives a, then CN. Array items count only through their own fields, and plain values or
    /// null give none.
    /// </summary>
    private static IEnumerable<KeyValuePair<string, JsonNode?>> Fields(JsonNode? node) => node switch
    {
        JsonObject record => record.Concat(record.SelectMany(field => Fields(field.Value))),
        JsonArray items => items.SelectMany(Fields),
        _ => [],
    };
}
