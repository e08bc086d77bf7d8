using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Reads values from the records of cards and sets, for the album's views.</summary>
internal static class CardRecords
{
    private const string PICTURES = "Cards/card_";

    public static string Text(this IReadOnlyDictionary<string, object?> record, string key) => record.GetValueOrDefault(key) as string ?? "";

    public static int Number(this IReadOnlyDictionary<string, object?> record, string key) =>
        Convert.ToInt32(record[key], CultureInfo.InvariantCulture);

    public static bool Is(this IReadOnlyDictionary<string, object?> record, string key) => record.GetValueOrDefault(key) is true;

    public static List<IReadOnlyDictionary<string, object?>> Records(this IReadOnlyDictionary<string, object?> record, string key) =>
        record.GetValueOrDefault(key) is IEnumerable<object?> records ? [.. records.OfType<IReadOnlyDictionary<string, object?>>()] : [];

    /// <summary>The colour of a set is that of its cards' pictures: "Set6" for "Cards/card_6_9".</summary>
    public static string FindDye(this IReadOnlyDictionary<string, object?> set) => $"Set{FindSetNumber(set.FindPicture())}";

    /// <summary>The picture of the set's rarest card, which is used for the whole set.</summary>
    public static string FindPicture(this IReadOnlyDictionary<string, object?> set) =>
        set.Records("cards").OrderBy(card => card.Number("rarity")).LastOrDefault()?.FindCardPicture() ?? "";

    /// <summary>Returns the rarity from 1 to 5. A joker has the highest one.</summary>
    public static int FindRarity(this IReadOnlyDictionary<string, object?> card) =>
        card.Is("isConsumable") ? FramedCard.RAREST : Math.Clamp(card.Number("rarity"), 1, FramedCard.RAREST);

    public static string FindCardPicture(this IReadOnlyDictionary<string, object?> card) =>
        card.Records("dynamicImages").FirstOrDefault()?.Text("image_address") ?? "";

    /// <summary>The number of the set that a card's picture belongs to.</summary>
    public static string FindSetNumber(string picture) =>
        picture.StartsWith(PICTURES, StringComparison.Ordinal) && picture[PICTURES.Length..].Split('_') is [var number, _] ? number : "1";
}
