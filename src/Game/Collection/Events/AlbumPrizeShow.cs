using System.Globalization;

namespace Kestrane.Tarnhold;

/// <summary>Prizes as the album's views show them: each with its amount as a text.</summary>
internal static class AlbumPrizeShow
{
    /// <param name="prizes">See <see cref="Tolvik.CatalogItem.ResolvePrizes"/>.</param>
    public static Dictionary<string, object?> ConvertPrizesToFloat(IReadOnlyDictionary<string, object?> prizes) => prizes.ToDictionary(
        prize => prize.Key,
        prize => (object?)(prize.Value switch
        {
            IReadOnlyDictionary<string, object?> entry => Convert.ToString(entry.GetValueOrDefault("text"), CultureInfo.InvariantCulture) is { Length: > 0 } text ? text : "1",
            IReadOnlyCollection<object?> several => several.Count.ToString(CultureInfo.InvariantCulture),
            _ => "1"
        }));
}
