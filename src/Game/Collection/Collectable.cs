using System.Globalization;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>A treasure that a pillar can hold.</summary>
public sealed class Collectable : IBucketItem
{
    private readonly Dictionary<string, IBucketItemHandler> handlers;
    private readonly Dictionary<string, Dictionary<string, long>>? multiplier;

    /// <param name="handlers">Shared by all, and filled while the game starts.</param>
    /// <param name="multiplier">Factors by currency code and level.</param>
    internal Collectable(
        CatalogItem item, Dictionary<string, IBucketItemHandler> handlers, Dictionary<string, Dictionary<string, long>>? multiplier)
    {
        this.handlers = handlers;
        this.multiplier = multiplier;
        Id = item.ItemId!;
        Name = item.DisplayName ?? "";
        Type = Enum.Parse<CollectableType>(item.ItemClass ?? "");
        VirtualCurrency = item.GetVcsPrizes("", 0, 1);
        CustomData = Json.Read<Dictionary<string, object?>>(item.CustomData) ?? [];
    }

    /// <summary>A turn has won it. For a card, which has a ceremony, there are others to tell.</summary>
    public event Action<Collectable>? OnGranted;

    public string Id { get; }
    public string Name { get; }
    public CollectableType Type { get; }
    public IReadOnlyDictionary<string, long> VirtualCurrency { get; }
    public IReadOnlyDictionary<string, object?> CustomData { get; }

    /// <summary>Nothing unless there is a card in it.</summary>
    public string? CardId => CustomData.GetValueOrDefault("CardId") as string;

    public bool IsAvailable() => !handlers.TryGetValue(Id, out IBucketItemHandler? handler) || handler.IsAvailable();

    /// <summary>Tells of it. The server has it from the turn.</summary>
    public void Grant() => OnGranted.Raise(this);

    /// <summary>Gives it back. Fails if the server doesn't answer.</summary>
    public Task Revoke(Client client) => client.RevokeCollectable(Id, Catalog.VERSION);

    public Dictionary<string, long> GetVcs(int level)
    {
        string levelKey = level.ToString(CultureInfo.InvariantCulture);
        return VirtualCurrency.ToDictionary(
            currency => currency.Key,
            currency => currency.Value * (multiplier?.GetValueOrDefault(currency.Key)?[levelKey] ?? 1));
    }

    /// <summary>What it brings to whoever has bet that much.</summary>
    public Dictionary<string, long> GetVcs(int level, int bet) =>
        GetVcs(level).ToDictionary(currency => currency.Key, currency => Amounts.Times(currency.Value, bet));
}
