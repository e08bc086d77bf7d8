namespace Kestrane.Tolvik;

/// <summary>The feature that a currency belongs to.</summary>
public interface IVirtualCurrencyHandler : IImagesHolder
{
    string CurrencyItemId { get; }

    /// <summary>Both carry the currency's code.</summary>
    event Action<string>? OnUnavailable;
    event Action<string>? OnAvailable;

    bool IsAvailable();

    /// <summary>Ids of what must not come up on the board now; nothing when there is no such restriction.</summary>
    List<string>? GetInactiveCollectables();
}
