namespace Kestrane.Tolvik;

/// <summary>The contents that decide whether a prize can be given now. If it can't, its backup is given.</summary>
/// <param name="Currencies">Their codes.</param>
/// <param name="Items">Everything else.</param>
public sealed record PrizeContents<T>(IEnumerable<string> Currencies, IEnumerable<T> Items)
{
    /// <summary>A gift can be given as long as that can.</summary>
    public PrizeContents<T>? Gift { get; init; }

    /// <param name="isCurrencyOpen">A currency of an event is worth something only while the player takes part in it.</param>
    /// <param name="isItemOpen">Cards, for example, need an album.</param>
    public bool CanBeGiven(Func<string, bool> isCurrencyOpen, Func<T, bool> isItemOpen) =>
        Currencies.All(isCurrencyOpen) && Items.All(isItemOpen) && Gift?.CanBeGiven(isCurrencyOpen, isItemOpen) != false;
}
