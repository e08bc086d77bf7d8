namespace Kestrane.Tolvik;

/// <summary>The island that the player is building.</summary>
public sealed partial class Player
{
    /// <summary>Null until <see cref="LoadLevel"/> has completed.</summary>
    public Island? island { get; private set; }

    /// <summary>Loads the island of the current level. If that fails, the previous one stays.</summary>
    public async Task LoadLevel()
    {
        // The remaining time of buildings depends on the server's clock.
        await GetServerTime();
        var next = new Island(client, Level, Catalog.VERSION, titleData, DefaultAvatar, () => ServerTime);
        await next.Fetch();

        next.OnIslandItemPurchased += OnPurchaseIslandItem;
        next.OnIslandItemPurchaseFailed += OnPurchaseIslandItemFailed;
        next.OnCurrencySubtract += ReduceVirtualCurrency;
        next.OnCurrencyAdd += AddVirtualCurrency;
        island = next;
    }
}
