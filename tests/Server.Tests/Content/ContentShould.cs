using System.Text.Json;
using System.Text.RegularExpressions;
using Kestrane.Rules;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrane.Server.Tests;

public class ContentShould
{
    private static readonly Content content = new(Path.Combine(AppContext.BaseDirectory, "Content"));
    private static readonly Features features = Features();

    private readonly Catalog catalog = features.Get<Catalog>();
    private readonly TitleData titleData = features.Get<TitleData>();
    private readonly IslandStores islands = features.Get<IslandStores>();
    private readonly NewPlayerFile newPlayer = content.Get<NewPlayerFile>("new-player");
    private readonly OutcomesFile outcomes = content.Get<OutcomesFile>("outcomes");

    /// <summary>A misspelt id in the content makes a prize vanish, or stops the board from loading.</summary>
    [Fact]
    public void NameOnlyThingsThatExist()
    {
        var script = content.Get<ValidatedTutorialFile>("validated-tutorial");
        var tutorial = titleData.Read<Tutorial>("tutorial_new_end_values");

        string[] items =
        [
            .. catalog.Items.SelectMany(item => item.Bundle.BundledItems),
            .. catalog.Items.Where(item => item.ItemClass == Catalog.GIFT_CLASS).Select(gift => Text(gift.CustomData!, "ItemId")),
            .. titleData.Read<JsonElement>("unlock_config").GetProperty("unlocks").EnumerateArray()
                .Select(unlock => unlock.GetProperty("prizeBundleId").GetString()!).Where(id => id.Length > 0),
            "facebook_reward_bundle", "facebook_like_reward_bundle", .. newPlayer.Characters,
        ];
        Assert.All(items, id => Assert.True(catalog.Has(id), id));

        Outcome[] scripted = [.. script.Steps.Concat(tutorial.States).SelectMany(step => step.Outcomes)
            .Where(outcome => outcome.Type == "collectable")];
        Assert.Equal(Raids(script.Steps), (script.Raids.Attacks.Count, script.Raids.Steals.Count));
        Assert.Equal(Raids(tutorial.States), (tutorial.Attacks.Count, tutorial.Steals.Count));
        string[] pillars =
        [
            OutcomeIds.DEFAULT, .. outcomes.First, .. outcomes.Usual.Keys, .. outcomes.Lite.Keys, .. scripted.Select(outcome => outcome.Id),
        ];
        Assert.All(pillars.Where(id => !OutcomeIds.IsRaid(id)), id => Assert.True(catalog.Has(id) && catalog[id].Tags.Contains("Pillar"), id));

        Assert.Subset(islands[1].Items.Select(item => item.Id).ToHashSet(), tutorial.Completed_Items.ToHashSet());

        VCMultipliersConfig multipliers = features.Get<Prizes>().Multipliers;
        Assert.Subset(multipliers.VCMultipliers.Keys.ToHashSet(), multipliers.VCMultipliersRoundData.Keys.ToHashSet());

        string[] currencies =
        [
            "CN", "ST", "SL", "GM", "XP", "SH", .. newPlayer.Balances.Keys, .. tutorial.Start_VC.Keys, .. tutorial.Grant_VC.Keys,
            .. multipliers.VCMultipliers.Values.SelectMany(byCode => byCode.Keys),
            .. multipliers.VCMultipliersRoundData.Values.SelectMany(byCode => byCode.Keys),
            .. catalog.Items.SelectMany(item => item.Bundle.BundledVirtualCurrencies.Keys),
            .. Levels().SelectMany(level => islands[level].Items)
                .SelectMany(item => item.CustomData.Rewards.Keys.Concat(item.CustomData.RepairRewards.Keys).Concat(item.VirtualCurrencyPrices.Keys)),
            .. Levels().SelectMany(level => islands[level].Metadata.Rewards.Keys),
        ];
        Assert.Subset(newPlayer.Currencies.ToHashSet(), currencies.ToHashSet());
    }

    /// <summary>Raids of the tutorials bring no points, and the page of the first bar promises some for each raid.</summary>
    [Fact]
    public void EndScriptedRaidsBeforeTheFirstBar() => Assert.True(
        content.Get<ValidatedTutorialFile>("validated-tutorial").MaxLevel < features.Get<EventCalendar>().SlotOf("TutorialGae").Open);

    [Fact]
    public void CoverEveryLevel()
    {
        var coinValues = titleData.Read<Dictionary<int, long>>("coins_values_per_level");
        Assert.Equal(Levels(), coinValues.Keys.Order());
        Assert.Equal(coinValues.Values.Order(), coinValues.Values);

        foreach ((string id, var byCode) in features.Get<Prizes>().Multipliers.VCMultipliers)
            Assert.All(byCode, code => Assert.True(code.Value.ContainsKey("-1"), $"{id} has no factor for other levels"));

        // The game tells items apart by their last digit. The last level's island doesn't exist yet.
        Assert.All(Levels().SkipLast(1), level =>
        {
            Assert.True(islands[level].Items.Count is >= 5 and <= 7, $"The island of level {level} needs five to seven buildings");
            Assert.All(islands[level].Items, item => Assert.InRange(item.CustomData.BuildTime, 3, 5));
        });
        Assert.Empty(islands[islands.MaxLevel].Items);
    }

    [Fact]
    public void FillTheCalendar()
    {
        Assert.All(Enumerable.Range(1, 7), day => Assert.True(catalog.Day("w1", day) != null && catalog.Day("back", day) != null));
        Assert.Equal([7, 14, 21, 28], Enumerable.Range(1, 28).Where(day => (catalog.Day("m1", day) ?? catalog.Day("e1", day)) != null));
        Assert.Equal(
            [("consecutive_days", "w1"), ("consecutive_days", "back"), ("total_days", "m1"), ("total_days_end_month", "e1")],
            content.Get<CatalogFile>("catalog").Calendar.Select(day => (day.Track, day.Bucket)).Distinct());
    }

    /// <summary>
    /// Coins that pay for less than a fiftieth of a building are no prize. Most prizes give them in thousandths of the island's price, and four of
    /// these are a fiftieth of an average building where there are five.
    /// </summary>
    [Fact]
    public void BringCoinsThatCanBeFelt()
    {
        // The season pass names its leaves as prizes, which can always be given.
        string[] files = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Content"), "*.json", SearchOption.AllDirectories);
        Assert.DoesNotContain(files.SelectMany(File.ReadLines), line =>
            !line.Contains("pass_row_", StringComparison.Ordinal) && Regex.IsMatch(line, """virtual_currencies": *\{[^}]*"CN": *[1-3]\b"""));

        foreach (WheelPlan wheel in content.Get<Dictionary<string, WheelPlan>>("wheel").Values)
        {
            uint least = wheel.Slices.Min(slice => slice.Gives.GetValueOrDefault(Currencies.COINS, uint.MaxValue));
            Assert.All(Levels().SkipLast(1), level => Assert.True(
                50 * PrizeScaling.Scale(features.Get<Prizes>().Multipliers, wheel.MultipliersId, level, Currencies.COINS, least)
                    >= islands.Price(level) / islands[level].Items.Count, $"The wheel brings too little on level {level}"));
        }
    }

    /// <summary>A neighbour must be the same animal in every picture and script, and must not share a name with a character.</summary>
    [Fact]
    public void ShowEachCharacterAsOneAnimal()
    {
        var neighbours = content.Get<List<Neighbour>>("neighbours");
        List<CatalogFile.Character> characters = content.Get<CatalogFile>("catalog").Characters;
        Assert.All(neighbours, neighbour => Assert.Equal(neighbour.Animal, characters.Find(character => character.Id == neighbour.Animal)?.Picture));
        Assert.Distinct(neighbours.Select(neighbour => neighbour.Avatar));
        Assert.Empty(neighbours.Select(neighbour => neighbour.Name).Intersect(characters.Select(character => character.Name)));

        // The first raids take their opponents from the tutorial's scripts.
        foreach (string file in (string[])["title-data", "validated-tutorial"])
        {
            string script = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Content", "tutorial", file + ".json"));
            MatchCollection opponents = Regex.Matches(script, """
                "id": "(neighbour_\d+)", "name": "(\w+)", "avatar": "(\w+)", "level": \d+, "character": "(\w+)"
                """);
            Assert.NotEmpty(opponents);
            Assert.All(opponents, opponent =>
            {
                Neighbour known = neighbours.Single(neighbour => neighbour.Id == opponent.Groups[1].Value);
                Assert.Equal(
                    (known.Name, known.Avatar, known.Avatar), (opponent.Groups[2].Value, opponent.Groups[3].Value, opponent.Groups[4].Value));
            });
        }
    }

    /// <summary>Players see a neighbour's picture, island and bank, so each neighbour needs all three.</summary>
    [Fact]
    public void HouseTwoNeighboursForEachLevel()
    {
        var neighbours = content.Get<List<Neighbour>>("neighbours");

        Assert.Equal(60, neighbours.DistinctBy(neighbour => neighbour.Name).Count());
        // Neighbours of the last level live on the island before it.
        Assert.All(Levels().SkipLast(2), level => Assert.Equal(2, neighbours.Count(neighbour => neighbour.Level == level)));
        Assert.All(neighbours, neighbour =>
        {
            Assert.InRange(neighbour.Buildings, 1, islands[neighbour.Level].Items.Count);
            Assert.True(neighbour.Bank > 0);
        });
    }

    private IEnumerable<int> Levels() => Enumerable.Range(1, islands.MaxLevel);

    /// <summary>The numbers of attacks and steals.</summary>
    private static (int, int) Raids(List<ValidatedTutorialFile.Step> steps)
    {
        string[] raids = [.. steps.SelectMany(step => step.Outcomes).Where(outcome => outcome.Type == "social").Select(outcome => outcome.Id)];
        return (raids.Count(id => id == OutcomeIds.ATTACK), raids.Count(id => id == OutcomeIds.STEAL));
    }

    private static string Text(string json, string name) => JsonDocument.Parse(json).RootElement.GetProperty(name).GetString()!;

    private static Features Features()
    {
        IServiceCollection services = new ServiceCollection().AddSingleton(content);
        Server.Features.AddTo(services, typeof(ServerHost).Assembly);
        return services.BuildServiceProvider().GetRequiredService<Features>();
    }

    private sealed record Tutorial(
        List<ValidatedTutorialFile.Step> States, List<string> Completed_Items, Dictionary<string, long> Start_VC, Dictionary<string, long> Grant_VC,
        List<JsonElement> Attacks, List<JsonElement> Steals);
}
