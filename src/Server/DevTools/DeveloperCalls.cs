using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Lets developers jump to any state of the game. Only a server that was started for developers answers these calls.</summary>
internal sealed class DeveloperCalls(
    ServerOptions options, IslandStores islands, Prizes prizes, Catalog catalog, Content content, AlbumCheats albums, TimedEvents events,
    Every<ILoginStep> steps)
{
    private const int MAX_ITEMS = 100;

    private static readonly string[] extraRewardModes = ["On", "Off", "Reset"];

    /// <summary>Resets the player, who stays logged in and linked.</summary>
    [Procedure("CheatsResetAccount")]
    public void ResetAccount(PlayerSession player)
    {
        Check();
        foreach (string table in Schema.TablesOfPlayers)
            player.Store.Execute($"DELETE FROM {table} WHERE player = ?1", player.Id);

        player.Avatar = "";
        foreach (ILoginStep step in steps)
            step.OnCreated(player);
    }

    /// <summary>Puts the player on the empty island of the given level.</summary>
    [Procedure("CheatsSetLevel")]
    public void SetLevel(PlayerSession player, LevelRequest request)
    {
        Check();
        if (request.Level < 1 || request.Level > islands.MaxLevel)
            throw Refusal.Invalid($"There are levels from 1 to {islands.MaxLevel}");

        player.ReadOnlyData[Tutorial.IS_AHEAD] = "false";
        player.Level = request.Level;
        player.Counters["level_end"] = request.Level;
        foreach (string island in player.ReadAll<object>(PlayerIsland.DOCUMENT).Keys)
            player.Write<object>(PlayerIsland.DOCUMENT, island, null);
    }

    /// <summary>Sets balances. Currencies that the request doesn't name stay as they are.</summary>
    [Procedure("CheatsSetBalance")]
    public void SetBalance(PlayerSession player, BalanceRequest request)
    {
        Check();

        // An event begins with a gift of its currency, which would otherwise take the place of this balance.
        IEnumerable<TimedEvent> concerned = events.All.Where(known => request.VirtualCurrencies.ContainsKey(known.Currency ?? ""));
        events.Fetch(player, new([.. concerned.Select(known => known.Id)]));
        List<string> known = content.Get<NewPlayerFile>("new-player").Currencies;
        foreach ((string code, long amount) in request.VirtualCurrencies)
            player.Balances[code] = known.Contains(code) && amount >= 0 ? amount : throw Refusal.Invalid($"{code} can't be {amount}");
    }

    /// <summary>Gives the player each card of their album and marks all its prizes as taken.</summary>
    [Procedure("CheatsFillAlbums")]
    public void FillAlbums(PlayerSession player)
    {
        Check();
        albums.FillAlbum(player);
    }

    [Procedure("CheatsFillMidchase")]
    public void FillChase(PlayerSession player)
    {
        Check();
        albums.FillChase(player);
    }

    /// <summary>Does nothing: there is no such thing to skip any more, but other programs may still call this.</summary>
    [Procedure("CheatsSkipPellin")]
    public void SkipPellin(PlayerSession _) => Check();

    /// <summary>"On" lets the next treasure of the mission bar bring an extra prize. "Reset" forgets that there was one in this run.</summary>
    [Procedure("CheatsForceExtraReward")]
    public void ForceExtraReward(PlayerSession player, ModeRequest request)
    {
        Check();
        if (!extraRewardModes.Contains(request.Mode))
            throw Refusal.Invalid($"There is no mode {request.Mode}");

        player.Write(MissionBar.FORCED_EXTRA, request.Mode);
    }

    /// <summary>Gives the items to the caller. The player whom the request names is ignored.</summary>
    [Procedure("GrantItemsToPlayer")]
    public void GrantItems(PlayerSession player, ItemRequest request)
    {
        Check();
        if (request.Amount is < 1 or > MAX_ITEMS)
            throw Refusal.Invalid($"Between 1 and {MAX_ITEMS} at once");

        for (int i = 0; i < request.Amount; i++)
            Give(player, request.ItemId);
    }

    [Procedure("GetRandomSocial")]
    public string GetRandomSocial(PlayerSession player)
    {
        Check();
        return $$"""{"id":"{{player.Luck("cheats").GetItems([OutcomeIds.ATTACK, OutcomeIds.STEAL], 1)[0]}}"}""";
    }

    /// <summary>Opens a container without a key.</summary>
    public void OpenContainer(PlayerSession player, string itemId)
    {
        Check();
        Give(player, itemId);
    }

    private void Give(PlayerSession player, string itemId)
    {
        if (!catalog.Has(itemId))
            throw Refusal.NotFound($"There is no item {itemId}");

        prizes.Give(player, itemId, Prizes.BY_LEVEL);
    }

    private void Check()
    {
        if (!options.IsForDevelopers)
            throw Procedures.NotFound();
    }

    internal sealed record LevelRequest(int Level);

    internal sealed record BalanceRequest([property: JsonPropertyName("virtual_currencies")] Dictionary<string, long> VirtualCurrencies);

    internal sealed record ModeRequest(string Mode);

    internal sealed record ItemRequest(string ItemId, int Amount);
}
