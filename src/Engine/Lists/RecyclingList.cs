namespace Kestrane.Engine;

/// <summary>A long list with only as many rows as can be seen; a row that leaves at one end comes back at the other.</summary>
public sealed class RecyclingList : Component
{
    public ScrollView ScrollView { get; }

    /// <summary>
    /// Shows that many entries from the first one on. <paramref name="fill"/> gets a row and the index of its entry, each time
    /// the entry comes into sight, and for all rows in sight when the list is shown again.
    /// </summary>
    public void ShowRows<TRow>(ILayout<TRow> row, int count, Action<TRow, int> fill) where TRow : Component { }

    /// <summary>Puts an entry in the middle, as far as the ends allow.</summary>
    public void ScrollTo(int index) { }
}
