namespace Kestrane.Ombrix;

/// <summary>The prize that a tile shows: a single one, or a gift for several.</summary>
/// <param name="Kind">A currency's code, or the kind of an item; empty for an empty tile.</param>
/// <param name="Amount">The amount for the current bet; 0 for prizes without an amount.</param>
/// <param name="Images">The pictures of the prize. That of a currency is shown, or else the first one.</param>
public sealed record DiceTilePrize(string Kind, long Amount = 0, IReadOnlyList<Dictionary<string, object?>>? Images = null)
{
    private const string GIFT = "Gift", SEVERAL = "gift";

    /// <summary>Shows the content of a gift when it holds a single prize, because gifts open at once.</summary>
    /// <param name="prizes">The prizes by kind, as items of the catalog describe them.</param>
    public static DiceTilePrize Of(IReadOnlyDictionary<string, object?> prizes)
    {
        IReadOnlyList<Dictionary<string, object?>>? wrapping = null;
        if (prizes.GetValueOrDefault(GIFT) is IReadOnlyDictionary<string, object?> gift)
        {
            wrapping = PicturePlaces.ImagesOf(gift);
            if (prizes.Count == 1 && gift.GetValueOrDefault("prizes") is IReadOnlyDictionary<string, object?> { Count: > 0 } inside)
                prizes = inside;
        }

        if (prizes.Count == 0)
            return new DiceTilePrize("");
        if (prizes.Count > 1)
            return new DiceTilePrize(SEVERAL, Images: wrapping);

        (string kind, object? value) = prizes.First();
        return value switch
        {
            IReadOnlyList<object?> several => new DiceTilePrize(kind, several.Count, PicturePlaces.ImagesOf(several[0])),
            IReadOnlyDictionary<string, object?> one =>
                new DiceTilePrize(kind, one.GetValueOrDefault("text") as long? ?? 0, PicturePlaces.ImagesOf(one)),
            _ => new DiceTilePrize(kind, value as long? ?? 0),
        };
    }
}
