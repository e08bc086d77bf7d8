using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A currency that exists only in the event's own scene.</summary>
/// <param name="picture">The currency's picture, unless the event has one under the currency's id.</param>
public sealed class EventLocalCurrencyHandler(string currencyId, string picture) : IVirtualCurrencyHandler
{
    private bool isAvailable;

    public event Action<string>? OnUnavailable, OnAvailable;

    public string CurrencyItemId => currencyId;
    public List<Dictionary<string, object?>> Images { get; private set; } = Describe(new() { ["image_address"] = picture });

    public bool IsAvailable() => isAvailable;

    public List<string>? GetInactiveCollectables() => null;

    /// <param name="images">The event's pictures.</param>
    public void SetImages(IReadOnlyList<Dictionary<string, object?>> images) => Images = Describe(
        images.FirstOrDefault(image => image.GetValueOrDefault("id") as string == currencyId) ?? new() { ["image_address"] = picture });

    public void SetAvailable(bool isAvailable)
    {
        if (isAvailable == this.isAvailable)
            return;

        this.isAvailable = isAvailable;
        (isAvailable ? OnAvailable : OnUnavailable).Raise(currencyId);
    }

    private static List<Dictionary<string, object?>> Describe(Dictionary<string, object?> image) => [new(image) { ["id"] = "currency_sprite" }];
}
