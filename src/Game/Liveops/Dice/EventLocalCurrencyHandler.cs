using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A currency that counts only while the player is in the event's own scene.</summary>
public sealed class EventLocalCurrencyHandler(string currencyId, string picture) : IVirtualCurrencyHandler
{
    private bool isAvailable;

    public event Action<string>? OnUnavailable, OnAvailable;

    public string CurrencyItemId => currencyId;
    public List<Dictionary<string, object?>> Images { get; } = [new() { ["id"] = "currency_sprite", ["image_address"] = picture }];

    public bool IsAvailable() => isAvailable;

    public List<string>? GetInactiveCollectables() => null;

    public void SetAvailable(bool isAvailable)
    {
        if (isAvailable == this.isAvailable)
            return;

        this.isAvailable = isAvailable;
        (isAvailable ? OnAvailable : OnUnavailable).Raise(currencyId);
    }
}
