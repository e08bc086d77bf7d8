namespace Kestrane.Server;

/// <summary>Gives new players their first balances, island and character.</summary>
internal sealed class NewPlayers(Content content, Economy economy, IslandStores islands, Catalog catalog) : ILoginStep
{
    private readonly NewPlayerFile file = catalog.Check(content.Get<NewPlayerFile>("new-player"), file => file.Characters);

    public void OnCreated(PlayerSession player)
    {
        foreach (string code in file.Currencies)
            player.Balances[code] = file.Balances.GetValueOrDefault(code);
        player.Balances[Currencies.STEPS] += economy.Energy.Cap;
        player.Balances[Currencies.COINS] += islands[1].Items[0].VirtualCurrencyPrices[Currencies.COINS];

        foreach (string id in file.Characters)
            player.Write(OwnedItem.FEATURE, id, new OwnedItem(id, id, Catalog.CHARACTER_CLASS, catalog[id].DisplayName));

        player.Level = 1;
        player.Counters["level_end"] = 1;
        player.ReadOnlyData[Tutorial.IS_AHEAD] = file.Tutorial ? "true" : "false";
    }

    /// <summary>Adds new currencies to the balances of older players. The game can't count a currency without a balance.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        foreach (string code in file.Currencies.Except(player.Balances.All().Keys))
            player.Balances[code] = 0;
    }
}
