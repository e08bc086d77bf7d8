using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The currencies that belong to no event, and so can always be had.</summary>
public sealed class PlainCurrencies : IFeature
{
    public IReadOnlyList<object> Parts { get; } =
    [
        new CurrencyManager("ST"),
        new CurrencyManager("CN"),
        new CurrencyManager("GM"),
        new CurrencyManager("XP"),
        new CurrencyManager("BS"),
    ];
}
