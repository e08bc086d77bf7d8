namespace Kestrane.Server;

/// <summary>Fills the bank of new players and sets them on their first island.</summary>
internal sealed class NewPlayers(Content content, Economy economy, IslandStores islands) : ILoginStep
{
    private readonly NewPlayerFile file = content.Get<NewPlayerFile>("new-player");

    public void OnCreated(PlayerSession player)
    {
        foreach (string code in file.Currencies)
            player.Balances[code] = file.Balances.GetValueOrDefault(code);
        player.Balances["ST"] = economy.Energy.Cap;
        player.Balances["CN"] = islands[1].Items[0].VirtualCurrencyPrices["CN"];

        player.Level = 1;
        player.Counters["level_end"] = 1;
        player.ReadOnlyData["inTutorial"] = file.Tutorial ? "true" : "false";
    }
}
