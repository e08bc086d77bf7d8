namespace Kestrane.Tolvik;

/// <summary>The feature that a currency belongs to.</summary>
public interface IVirtualCurrencyHandler : IImagesHolder
{
    string CurrencyItemId { get; }

    /// <summary>Both events are raised with the currency's code.</summary>
    event Action<string>? OnUnavailable;
    event Action<string>? OnAvailable;

    bool IsAvailable();

    /// <summary>Ids of collectables that must not appear on the board now; null without a restriction.</summary>
    List<string>? GetInactiveCollectables();
}
