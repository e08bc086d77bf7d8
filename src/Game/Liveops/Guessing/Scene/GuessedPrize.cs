namespace Kestrane.Ombrix;

/// <summary>What a right guess brings, by the code of its currency.</summary>
public readonly record struct GuessedPrize(string Code, long Amount)
{
    /// <summary>Also for a prize that is nothing.</summary>
    public string Picture => Code ?? "gift";

    public string Text => Amount > 0 ? Conversion.FormatNumber(Amount) : "";

    /// <summary>The first of its currencies, as the player gets it.</summary>
    public static GuessedPrize Of(Tolvik.CatalogItem prize, string? multipliersId, int level) =>
        prize.GetVcsPrizes(multipliersId, level, 1).Select(amount => new GuessedPrize(amount.Key, amount.Value)).FirstOrDefault();
}
