using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Ends the first tutorial. The game plays it alone, and only reports the remaining coins.</summary>
internal sealed class Tutorial(TitleData titleData, Islands islands, IslandStores stores, Economy economy, Catalog catalog, Actions actions, ValidatedTutorial next)
{
    /// <summary>The player's text that says whether the tutorial is still ahead.</summary>
    public const string IS_AHEAD = "inTutorial";

    private const string SCRIPT = "tutorial_new_end_values";

    private readonly Script script = titleData.Read<Script>(SCRIPT);
    private readonly ScriptedRaids raids = titleData.Read<ScriptedRaids>(SCRIPT);

    [Procedure("CompleteTutorial")]
    public void CompleteTutorial(PlayerSession player, CompletionRequest request)
    {
        if (player.ReadOnlyData[IS_AHEAD] == "false")
            return;

        player.Balances[Currencies.COINS] = Math.Clamp(request.Amount, 0, MostCoins());
        player.Balances[Currencies.STEPS] = script.EndBalances[Currencies.STEPS];
        islands.PutUp(player, script.Buildings);
        foreach ((string code, uint amount) in Treasures().Where(found => found.Key is not (Currencies.COINS or Currencies.STEPS)))
            actions.Give(player, code, code == Currencies.SHIELDS ? Shields.Split(player.Balances[code], amount).Shields : amount);

        player.ReadOnlyData[IS_AHEAD] = "false";
        next.UpdateValidatedTutorialStatus(player, new ValidatedTutorial.Change(IsActive: true));
    }

    /// <summary>
    /// The most coins that a player can have at the tutorial's end: the first balance and all finds, less the price of the first buildings.
    /// </summary>
    private long MostCoins()
    {
        long perCoin = economy.CoinValue(1);
        return script.StartBalances[Currencies.COINS] + raids.LootOfAll()
            + perCoin * (script.Steps.Count * TurnCoins.MAX_PER_GAP + Treasures().Where(found => found.Key == Currencies.COINS).Sum(found => found.Value))
            - stores[1].Items.Where(item => script.Buildings.Contains(item.Id)).Sum(item => item.VirtualCurrencyPrices[Currencies.COINS]);
    }

    /// <summary>A step's turn finds its first outcome only.</summary>
    private IEnumerable<KeyValuePair<string, uint>> Treasures() => script.Steps.Select(step => step.Outcomes[0])
        .Where(outcome => !OutcomeIds.IsRaid(outcome.Id)).SelectMany(outcome => catalog[outcome.Id].Bundle.BundledVirtualCurrencies);

    /// <param name="Amount">The player's coins.</param>
    internal sealed record CompletionRequest(long Amount);

    private sealed record Script(
        [property: JsonPropertyName("states")] List<ValidatedTutorialFile.Step> Steps,
        [property: JsonPropertyName("start_vc")] Dictionary<string, long> StartBalances,
        [property: JsonPropertyName("grant_vc")] Dictionary<string, long> EndBalances,
        [property: JsonPropertyName("completed_items")] List<string> Buildings);
}
