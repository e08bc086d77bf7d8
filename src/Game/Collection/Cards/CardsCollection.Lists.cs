using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>The collection's data for views.</summary>
public sealed partial class CardsCollection
{
    public void SetAssetsData(Dictionary<string, List<Dictionary<string, object?>>> data) => setsAssetsData = data;

    /// <summary>"sets" by id, "cards" by id, and "dynamicImages" with the pictures of each set.</summary>
    public Dictionary<string, object?> ConvertToDictionary() => new()
    {
        ["sets"] = sets.Values.Where(set => !SPECIAL_SET_IDS.Contains(set.Id)).ToDictionary(set => set.Id, set => (object?)set.ConvertToDictionary()),
        ["cards"] = cards,
        ["dynamicImages"] = setsAssetsData
    };

    public Dictionary<string, object?> GetMidChaseSetsDictionary() => sets.Values
        .Where(set => set.SetType == Set.TYPE_MID_CHASE).ToDictionary(set => set.Id, set => (object?)set.ConvertToDictionary());

    /// <summary>The cards for which the player can exchange a joker.</summary>
    /// <param name="showCompleteSets">If false, only missing cards, and only incomplete sets.</param>
    public List<Set> GetAvailableCardSets(bool showCompleteSets)
    {
        IEnumerable<Set> listed = sets.Values
            .Where(set => !SPECIAL_SET_IDS.Contains(set.Id))
            .OrderBy(set => set.CardsCount).ThenByDescending(GetSetNumber);
        return showCompleteSets
            ? [.. listed.OrderByDescending(set => set.IsCompleted)]
            : [.. listed.Where(set => !set.IsCompleted).Select(set => set.With(card => card.Count == 0))];
    }

    /// <summary>The number in the set's id; 0 when there is none.</summary>
    public static int GetSetNumber(Set set) =>
        int.TryParse(string.Concat(set.Id.Where(char.IsAsciiDigit)), NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
