using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>A treasure that a pillar can hold.</summary>
public sealed class Collectable : IBucketItem
{
    private readonly Dictionary<string, IBucketItemHandler> handlers;
    private readonly Dictionary<string, Dictionary<int, int>>? multiplier;

    /// <param name="handlers">Shared by all collectables, and filled while the game starts.</param>
    /// <param name="multiplier">Factors by currency code and level.</param>
    internal Collectable(
        CatalogItem item, Dictionary<string, IBucketItemHandler> handlers, Dictionary<string, Dictionary<int, int>>? multiplier)
    {
        this.handlers = handlers;
        this.multiplier = multiplier;
        Id = item.ItemId!;
        Name = item.DisplayName ?? "";
        Type = Enum.Parse<CollectableType>(item.ItemClass ?? "");
        VirtualCurrency = item.GetVcsPrizes("", 0, 1);
        CustomData = Json.Read<Dictionary<string, object?>>(item.CustomData) ?? [];
    }

    /// <summary>The player has won the collectable in a turn. Cards don't raise this event.</summary>
    public event Action<Collectable>? OnGranted;

    public string Id { get; }
    public string Name { get; }
    public CollectableType Type { get; }
    public IReadOnlyDictionary<string, long> VirtualCurrency { get; }
    public IReadOnlyDictionary<string, object?> CustomData { get; }

    /// <summary>The id of the card; null for other collectables.</summary>
    public string? CardId => CustomData.GetValueOrDefault("CardId") as string;

    public bool IsAvailable() => !handlers.TryGetValue(Id, out IBucketItemHandler? handler) || handler.IsAvailable();

    /// <summary>Raises <see cref="OnGranted"/>. The server has granted the collectable with the turn.</summary>
    public void Grant() => OnGranted.Raise(this);

    /// <summary>Has the server take the collectable back. Throws if the server doesn't answer.</summary>
    public Task Revoke(Client client) => client.RevokeCollectable(Id, Catalog.VERSION);

    public Dictionary<string, long> GetVcs(int level) => VirtualCurrency.ToDictionary(
        currency => currency.Key,
        currency => currency.Value * (multiplier?.GetValueOrDefault(currency.Key) is { } factors ? TurnCoins.ValueAt(factors, level) : 1));

    /// <summary>The currencies that the collectable brings with this bet.</summary>
    public Dictionary<string, long> GetVcs(int level, int bet) =>
        GetVcs(level).ToDictionary(currency => currency.Key, currency => Amounts.Times(currency.Value, bet));
}
