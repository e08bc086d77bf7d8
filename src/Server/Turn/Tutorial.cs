using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Ends the first tutorial. The game plays it without the server, and only reports the remaining coins and gems.</summary>
internal sealed class Tutorial
{
    /// <summary>The name of the player's text that says whether the tutorial is still to come.</summary>
    public const string IS_AHEAD = "inTutorial";

    private const string SCRIPT = "tutorial_new_end_values";

    private readonly Islands islands;
    private readonly Actions actions;
    private readonly ValidatedTutorial next;
    private readonly Script script;

    /// <summary>The price in coins of the script's buildings.</summary>
    private readonly long price;

    /// <summary>All buildings of the first island.</summary>
    private readonly string[] buildings;

    /// <summary>The currencies of all treasures on the tutorial's pillars.</summary>
    private readonly List<KeyValuePair<string, long>> treasures;

    /// <summary>
    /// The most coins that a player can have at the end: the first balance and all coins on the way, without the price of the first
    /// buildings.
    /// </summary>
    private readonly long mostCoins;

    /// <summary>The most gems that a player can have spent, for finishing the first buildings at once.</summary>
    private readonly long mostGemsSpent;

    public Tutorial(
        TitleData titleData, Islands islands, IslandStores stores, Economy economy, Catalog catalog, Actions actions, ValidatedTutorial next)
    {
        (this.islands, this.actions, this.next) = (islands, actions, next);
        script = titleData.Read<Script>(SCRIPT);
        if (!script.StartBalances.ContainsKey(Currencies.COINS) || !script.EndBalances.ContainsKey(Currencies.STEPS))
            throw new InvalidDataException($"\"{SCRIPT}\" needs the \"{Currencies.COINS}\" of its start, and the \"{Currencies.STEPS}\" of its end");

        // A step's turn always reveals the first of its outcomes.
        treasures =
        [
            .. script.Steps.Select(step => step.Outcomes[0].Id).Where(id => !OutcomeIds.IsRaid(id))
                .SelectMany(id => economy.ContentOf(catalog[id], level: 1)),
        ];
        price = stores[1].Items.Where(item => script.Buildings.Contains(item.Id)).Sum(item => item.VirtualCurrencyPrices[Currencies.COINS]);
        buildings = [.. stores[1].Items.Select(item => item.Id)];
        mostCoins = script.StartBalances[Currencies.COINS] + titleData.Read<ScriptedRaids>(SCRIPT).Check(script.Steps)
            + economy.CoinValue(1) * script.Steps.Count * TurnCoins.MAX_PER_GAP
            + treasures.Where(found => found.Key == Currencies.COINS).Sum(found => found.Value)
            - price;
        mostGemsSpent = script.Buildings.Count * titleData.Read<IslandSettings>("island").FinishNowPrice;
    }

    /// <summary>Returns an error in the script with which no new player could get onto the board.</summary>
    public string? FindProblem() =>
        script.Buildings.Count >= buildings.Length || script.Buildings.Intersect(buildings).Count() < script.Buildings.Count
            ? $"The \"completed_items\" of \"{SCRIPT}\" have to be of these, each once, and not all: {string.Join(", ", buildings)}"
        : script.StartBalances[Currencies.COINS] < price
            ? $"The \"start_vc\" of \"{SCRIPT}\" has {script.StartBalances[Currencies.COINS]} coins, and its \"completed_items\" cost {price}"
        : script.StartBalances.TryGetValue(Currencies.STEPS, out long energy) && energy < 1
            ? $"The \"start_vc\" of \"{SCRIPT}\" has no energy for a bridge"
        : script.EndBalances.Values.Any(amount => amount < 0) ? $"The \"grant_vc\" of \"{SCRIPT}\" isn't below 0"
        : null;

    [Procedure("CompleteTutorial")]
    public void CompleteTutorial(PlayerSession player, CompletionRequest request)
    {
        if (player.ReadOnlyData[IS_AHEAD] == "false")
            return;

        // The game has given these at the tutorial's start.
        foreach ((string code, long amount) in script.StartBalances)
            player.Balances[code] = TutorialStart.Balance(code, player.Balances[code], amount);

        player.Balances[Currencies.COINS] = Math.Clamp(request.Amount, 0, mostCoins);
        player.Balances[Currencies.STEPS] = script.EndBalances[Currencies.STEPS];
        islands.PutUp(player, script.Buildings);
        foreach ((string code, long amount) in treasures.Where(found => found.Key is not (Currencies.COINS or Currencies.STEPS)))
            actions.Give(player, code, code == Currencies.SHIELDS ? Shields.Split(player.Balances[code], amount).Shields : amount);

        long gems = player.Balances[Currencies.GEMS];
        player.Balances[Currencies.GEMS] = Math.Clamp(request.Gems ?? gems, Math.Max(gems - mostGemsSpent, 0), gems);

        player.ReadOnlyData[IS_AHEAD] = "false";
        next.UpdateValidatedTutorialStatus(player, new ValidatedTutorial.Change(IsActive: true));
    }

    /// <param name="Amount">The player's coins.</param>
    /// <param name="Gems">The player's gems; null from older games.</param>
    internal sealed record CompletionRequest(long Amount, long? Gems = null);

    private sealed record Script(
        [property: JsonPropertyName("states")] List<ValidatedTutorialFile.Step> Steps,
        [property: JsonPropertyName("start_vc")] Dictionary<string, long> StartBalances,
        [property: JsonPropertyName("grant_vc")] Dictionary<string, long> EndBalances,
        [property: JsonPropertyName("completed_items")] List<string> Buildings);
}
