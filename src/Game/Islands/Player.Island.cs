namespace Kestrane.Tolvik;

/// <summary>The island that the player is building.</summary>
public sealed partial class Player
{
    /// <summary>Missing until <see cref="LoadLevel"/>.</summary>
    public Island? island { get; private set; }

    /// <summary>Reads the island of the present level; the one before stays when that fails.</summary>
    public async Task LoadLevel()
    {
        // Buildings grow by the server's clock.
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
