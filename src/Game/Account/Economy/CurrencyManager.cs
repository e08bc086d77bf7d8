namespace Kestrane.Tolvik;

/// <summary>A plain currency, which can always be granted.</summary>
public sealed class CurrencyManager : IVirtualCurrencyHandler
{
    public CurrencyManager(string currencyItemID)
    {
        CurrencyItemId = currencyItemID;
        Images =
        [
            new() { ["id"] = "currency_sprite", ["image_address"] = currencyItemID },
            new() { ["id"] = "currency_sprite_many", ["image_address"] = currencyItemID + "_many" }
        ];
    }

    // Never raised, because a plain currency is always available.
    public event Action<string>? OnUnavailable { add { } remove { } }
    public event Action<string>? OnAvailable { add { } remove { } }

    public string CurrencyItemId { get; }
    public List<Dictionary<string, object?>> Images { get; }

    public bool IsAvailable() => true;
    public List<string>? GetInactiveCollectables() => null;
}
