using System.Globalization;

namespace Kestrane.Ombrix;

public abstract class IslandsInfoListHolder<T>(IReadOnlyList<T> islandsInfolist) where T : IslandInfo
{
    protected IReadOnlyList<T> islandsInfolist { get; set; } = islandsInfolist;

    public int Count => islandsInfolist.Count;
    public int LastLevel => islandsInfolist[^1].Level;
    public T this[int index] => islandsInfolist[index];

    /// <summary>
    /// Returns the index of the island with this id, or -1. An id with a number past the end of the list means the island at that place when the
    /// list starts again.
    /// </summary>
    public int FindById(string id)
    {
        int index = IndexOf(id);
        int number = GetNumericId(id);
        return index >= 0 || number == -1 || Count == 0 ? index : IndexOf($"island_{number % Count}");
    }

    /// <summary>Returns the number at the end of the id, or -1 if there is none.</summary>
    public static int GetNumericId(string id) =>
        int.TryParse(id.Split('_')[^1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : -1;

    private int IndexOf(string id)
    {
        for (int i = 0; i < Count; i++)
        {
            if (islandsInfolist[i].Id == id)
                return i;
        }

        return -1;
    }
}
