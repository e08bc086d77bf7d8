using Kestrane.Tolvik;
using static Kestrane.Currencies;

namespace Kestrane.Tarnhold;

/// <summary>The currencies that belong to no event, and so are always available.</summary>
public sealed class PlainCurrencies : IFeature
{
    public IReadOnlyList<object> Parts { get; } =
    [
        new CurrencyManager(STEPS),
        new CurrencyManager(COINS),
        new CurrencyManager(GEMS),
        new CurrencyManager(STARS),
        new CurrencyManager(BLUE_STARS),
    ];
}
