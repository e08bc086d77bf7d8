namespace Kestrane.Tolvik;

/// <summary>The contents of a prize. They determine whether the player can get it now, or its backup.</summary>
/// <param name="Currencies">The codes of its currencies.</param>
/// <param name="Items">Its items.</param>
public sealed record PrizeContents<T>(IEnumerable<string> Currencies, IEnumerable<T> Items)
{
    /// <summary>The contents of a gift in the prize. The player must be able to get them, too.</summary>
    public PrizeContents<T>? Gift { get; init; }

    /// <param name="isCurrencyOpen">Whether the player can get a currency. Those of events are only given to players who take part.</param>
    /// <param name="isItemOpen">Whether the player can get an item. Cards, for example, need an album.</param>
    public bool CanBeGiven(Func<string, bool> isCurrencyOpen, Func<T, bool> isItemOpen) =>
        Currencies.All(isCurrencyOpen) && Items.All(isItemOpen) && Gift?.CanBeGiven(isCurrencyOpen, isItemOpen) != false;
}
