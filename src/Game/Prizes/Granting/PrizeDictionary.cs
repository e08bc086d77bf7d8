/*
 * Turns resolved prizes into one dictionary for views, or into plain texts for analytics. Add
 * splits lists into single entries, and AddEntry files each by its form: one whose text is a whole
 * number is summed under its key, the others go by their kind. Results gather in Entries across
 * calls of Add, so each summary needs an instance of its own. Flatten is static and leaves Entries
 * alone; it shares just the test for counts and the reading and writing of values.
 */
using System.Globalization;
using Kestrane.Rules;

namespace Kestrane.Tarnhold;

/// <summary>
/// Combines the prizes of several items for the views: equal currencies are added up, packs that look alike are counted, and tickets are
/// listed by their type. The given dictionaries aren't changed.
/// </summary>
internal sealed class PrizeDictionary(bool setValue, bool includeGiftPrizes)
{
    public const string TEXT = "text", IMAGES = "dynamicImages";
    private const string GIFT = "Gift", PACK = "PackTicket", MINI_GAME = "MiniGameTicket", BOOSTER = BoosterTickets.ANY;
    private const string CONSUMABLE_CARD = "ConsumableCard", PROMOTION_GAME = "PromotionGameTicket";

    public Dictionary<string, object?> Entries { get; } = [];

    public void Add(IReadOnlyDictionary<string, object?> prizes)
    {
        foreach ((string key, object? value) in prizes)
        {
            foreach (object? entry in value as IReadOnlyList<object?> ?? [value])
                AddEntry(key, entry);
        }
    }

    /// <summary>
    /// A list gives its length. A count is tested before the kind, so a booster with a numeric text
    /// keeps its key and number. Without one, a mini game or booster is named by its type or name:
    /// the MiniGameType "Wheel" gives Wheel = 1.
    /// </summary>
    public static Dictionary<string, string> Flatten(IReadOnlyDictionary<string, object?> prizes, bool includeGiftPrizes)
    {
        var texts = new Dictionary<string, string>();
        foreach ((string key, object? value) in prizes)
        {
            if (value is IReadOnlyList<object?> several)
                texts[key] = Write(several.Count);
            else if (value is not Dictionary<string, object?> entry)
                texts[key] = "1";
            else if (IsCount(entry, out long count))
                texts[key] = Write(count);
            else if (key.Contains(MINI_GAME, StringComparison.Ordinal))
                texts[Read(entry, "MiniGameType")] = "1";
            else if (key.Contains(BOOSTER, StringComparison.Ordinal))
                texts[Read(entry, "BoosterName")] = "1";
            else
            {
                texts[key] = "1";
                if (includeGiftPrizes && key.Contains(GIFT, StringComparison.Ordinal))
                    AddContents(texts, entry);
            }
        }
        return texts;
    }

    /// <summary>
    /// Goes one level deep: a gift without a count inside this one becomes "1", and its own prizes
    /// aren't listed.
    /// </summary>
    private static void AddContents(Dictionary<string, string> texts, Dictionary<string, object?> gift)
    {
        foreach ((string key, object? value) in gift.GetValueOrDefault("prizes") as Dictionary<string, object?> ?? [])
            texts[key] = value is Dictionary<string, object?> entry && IsCount(entry, out long count) ? Write(count) : "1";
    }

    /// <summary>
    /// Drops null, values that are neither a long nor a dictionary, and entries without a count
    /// whose kind has no case below.
    /// </summary>
    private void AddEntry(string key, object? value)
    {
        // A currency without pictures comes as its plain amount.
        if (value is long amount)
            value = new Dictionary<string, object?> { [TEXT] = amount };
        if (value is not Dictionary<string, object?> entry)
            return;

        if (IsCount(entry, out long count))
        {
            AddCount(key, entry, count);
            return;
        }

        // The booster kinds share one case. The type becomes part of the key, so a second ticket
        // of the same type replaces the first.
        switch (BoosterTickets.Kinds.Contains(key) ? BOOSTER : key)
        {
            case MINI_GAME:
                Entries[$"{key}_{Read(entry, "MiniGameType")}"] = Shown(entry);
                break;
            case BOOSTER:
                Entries[$"{BOOSTER}_{Read(entry, "BoosterType")}"] = Shown(entry);
                break;
            case GIFT:
                AddGift(entry);
                break;
            case "Character":
                Entries[Read(entry, "id")] = Shown(entry);
                break;
            case "CharacterItem" or "CharacterItem_test":
                Entries[Read(entry, "ItemId")] = Shown(entry);
                break;
            case CONSUMABLE_CARD:
                // The card is found by its id and by its kind; the kind's key holds the card added
                // last.
                Entries[Read(entry, "id")] = Entries[key] = Shown(entry);
                break;
            case PACK:
                AddPack(entry);
                break;
            case "SeasonalCard" or "MidChaseCard":
                GetList(key).Add(Shown(entry));
                break;
            case PROMOTION_GAME:
                AddCount(key, entry, 1);
                break;
        }
    }

    private void AddCount(string key, Dictionary<string, object?> entry, long count)
    {
        if (Entries.GetValueOrDefault(key) is Dictionary<string, object?> known && IsCount(known, out long present))
        {
            // The minutes of two boosters can't be added up.
            string booster = Read(entry, "BoosterName");
            // If booster A holds the key, B goes to key_B; the next B meets A again, moves on to
            // key_B and is summed there. Entries without a BoosterName both read as "", so 300 and
            // 200 coins give 500.
            if (Read(known, "BoosterName") != booster)
            {
                AddCount($"{key}_{booster}", entry, count);
                return;
            }

            count += present;
        }

        // The copy keeps the given entry unchanged. Apart from the total, its values are those of
        // the entry added last.
        Entries[key] = new Dictionary<string, object?>(entry) { [TEXT] = count };
    }

    /// <summary>Adds the gift unless another gift with the same picture is listed already.</summary>
    private void AddGift(Dictionary<string, object?> gift)
    {
        string look = FindLook(gift);
        List<object?> gifts = GetList(Read(gift, "id"));
        if (look.Length == 0 || !gifts.Exists(known => known is Dictionary<string, object?> other && FindLook(other) == look))
            gifts.Add(Shown(gift));

        // This also runs for a gift that wasn't listed again, and gifts within gifts are unfolded
        // in turn.
        if (includeGiftPrizes && gift.GetValueOrDefault("prizes") is Dictionary<string, object?> contents)
            Add(contents);
    }

    private void AddPack(Dictionary<string, object?> pack)
    {
        string look = FindLook(pack);
        List<object?> packs = GetList(PACK);
        // Packs without a picture share the look "", so three of them become one entry with the
        // text 3. The count starts as 1L because the cast to long fails on a boxed int.
        var alike = (Dictionary<string, object?>?)packs.Find(known => FindLook((Dictionary<string, object?>)known!) == look);
        if (alike != null)
            alike[TEXT] = (long)alike[TEXT]! + 1;
        else
            packs.Add(new Dictionary<string, object?>(pack) { [TEXT] = 1L });
    }

    /// <summary>
    /// Hands on the given dictionary itself, so an entry whose text gets changed must be copied
    /// instead.
    /// </summary>
    private object Shown(Dictionary<string, object?> entry) => setValue ? entry : 1;

    private List<object?> GetList(string key)
    {
        if (Entries.GetValueOrDefault(key) is List<object?> known)
            return known;

        List<object?> list = [];
        Entries[key] = list;
        return list;
    }

    /// <summary>The picture that tells gifts and packs apart.</summary>
    private static string FindLook(Dictionary<string, object?> entry)
    {
        Dictionary<string, object?>? picture = (entry.GetValueOrDefault(IMAGES) as IEnumerable<Dictionary<string, object?>>)
            ?.FirstOrDefault(image => Read(image, "id") == "currency_sprite");
        return picture == null ? "" : Read(picture, "image_address");
    }

    /// <summary>
    /// A missing text reads as "" and is no count; "250" is one, "12.5" and "1,000" aren't.
    /// </summary>
    private static bool IsCount(Dictionary<string, object?> entry, out long count) =>
        long.TryParse(Read(entry, TEXT), NumberStyles.Integer, CultureInfo.InvariantCulture, out count);

    private static string Read(Dictionary<string, object?> entry, string key) =>
        Convert.ToString(entry.GetValueOrDefault(key), CultureInfo.InvariantCulture) ?? "";

    private static string Write(long number) => number.ToString(CultureInfo.InvariantCulture);
}
