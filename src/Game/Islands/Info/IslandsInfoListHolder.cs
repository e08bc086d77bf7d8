using System.Globalization;

namespace Kestrane.Ombrix;

public abstract class IslandsInfoListHolder<T>(IReadOnlyList<T> islandsInfolist) where T : IslandInfo
{
    protected IReadOnlyList<T> islandsInfolist { get; } = islandsInfolist;

    public int Count => islandsInfolist.Count;
    public int LastLevel => islandsInfolist[^1].Level;
    public T this[int index] => islandsInfolist[index];

    /// <summary>
    /// The index of that island or, for a number past the end, of the one that stands there when the list begins again. -1 for none.
    /// </summary>
    public int FindById(string id)
    {
        int index = IndexOf(id);
        int number = GetNumericId(id);
        return index >= 0 || number == -1 || Count == 0 ? index : IndexOf($"island_{number % Count}");
    }

    /// <summary>-1 if the id has no number at its end.</summary>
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
