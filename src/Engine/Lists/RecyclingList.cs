using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// A long list that creates only as many rows as fit into view and reuses those that scroll out. A horizontal list puts them side
/// by side.
/// </summary>
public sealed class RecyclingList : Component
{
    private readonly List<Row> rows = [];
    private float gap;
    private float rowLength;
    private int count;
    private object? rowLayout;
    private Func<Component>? makeView;
    private Action<Component, int>? fillView;

    public ScrollView ScrollView { get; private set; } = null!;

    /// <summary>How far beyond the visible part the list still creates rows, for rows whose content sticks out of them.</summary>
    public float Overscan { get; set; }

    /// <summary>Free room before the first and behind the last entry, which can so be scrolled clear of whatever covers the list's ends.</summary>
    public float RoomAtStart { get; set; }
    public float RoomAtEnd { get; set; }

    private float Pitch => rowLength + gap;
    private float Length => RoomAtStart + MathF.Max(0f, count * Pitch - gap) + RoomAtEnd;
    private bool IsHorizontal => ScrollView.IsHorizontal;

    /// <summary>How far the content is scrolled beyond the place of the first entry.</summary>
    private float Start => (IsHorizontal ? -ScrollView.Content.AnchoredPosition.X : ScrollView.Content.AnchoredPosition.Y) - RoomAtStart;
    private float SeenLength => IsHorizontal ? Rect.Size.X : Rect.Size.Y;

    /// <summary>
    /// Shows that many entries from the first one on. <paramref name="fill"/> gets a row and the index of its entry, each time
    /// the entry comes into sight, and for all rows in sight when the list is shown again.
    /// </summary>
    public void ShowRows<TRow>(ILayout<TRow> row, int count, Action<TRow, int> fill) where TRow : Component
    {
        if (rowLayout != row)
            RemoveRows();

        this.count = count;
        rowLayout = row;
        makeView = () => ScrollView.Content.Add(row);
        fillView = (view, index) => fill((TRow)view, index);
        ForgetEntries();
        if (rows.Count == 0 && count > 0)
            AddRow();

        ScrollView.Content.SetOwnLength(Length, IsHorizontal);
        ScrollView.Content.AnchoredPosition = Vector2.Zero;
        Recycle();
        foreach (Row spare in rows)
            spare.View.SceneObject.SetActive(spare.Index >= 0);
    }

    /// <summary>Brings an entry to the middle, as far as the ends allow.</summary>
    public Tween ScrollTo(int index, float seconds = 0f, Curve? curve = null)
    {
        float place = RoomAtStart + index * Pitch - (SeenLength - rowLength) / 2f;
        Tween scrolling = ScrollView.SlideTo(IsHorizontal ? new Vector2(-place, 0f) : new Vector2(0f, place), seconds, curve);
        Recycle();
        return scrolling;
    }

    /// <summary>The row that shows an entry; null while that is out of sight.</summary>
    public Component? FindRow(int index)
    {
        foreach (Row row in rows)
        {
            if (row.Index == index)
                return row.View;
        }

        return null;
    }

    public bool IsInSight(int index)
    {
        const float SLACK = 1f;
        float place = index * Pitch - Start;
        return place >= -SLACK && place + rowLength <= SeenLength + SLACK;
    }

    public override void Disabled() => ForgetEntries();

    internal void SetScrollView(ScrollView view, float rowGap) => (ScrollView, gap) = (view, rowGap);

    /// <summary>Runs once a frame: moves rows that have left the view to the entries that came in.</summary>
    internal void Recycle()
    {
        if (count == 0 || !SceneObject.IsActiveInScene)
            return;

        float start = Start;
        int first = Math.Clamp((int)MathF.Floor((start - Overscan + gap) / Pitch), 0, count - 1);
        int last = Math.Clamp((int)MathF.Ceiling((start + SeenLength + Overscan) / Pitch) - 1, first, count - 1);
        for (int index = first; index <= last; index++)
        {
            if (!IsShown(index))
                Show(index, FindSpare(first, last));
        }
    }

    private int FindSpare(int first, int last)
    {
        for (int i = 0; i < rows.Count; i++)
        {
            if (rows[i].Index < first || rows[i].Index > last)
                return i;
        }

        AddRow();
        return rows.Count - 1;
    }

    private bool IsShown(int index)
    {
        foreach (ref readonly Row row in CollectionsMarshal.AsSpan(rows))
        {
            if (row.Index == index)
                return true;
        }

        return false;
    }

    private void Show(int index, int place)
    {
        ref Row row = ref CollectionsMarshal.AsSpan(rows)[place];
        row.Index = index;
        row.View.Show();
        row.View.Rect.AnchoredPosition = row.Home + (IsHorizontal ? Vector2.UnitX : -Vector2.UnitY) * (RoomAtStart + index * Pitch);
        fillView!(row.View, index);
    }

    private void AddRow()
    {
        Component view = makeView!();
        Vector2 size = view.At(IsHorizontal ? Spot.Left : Spot.Top).Rect.Size;
        rowLength = IsHorizontal ? size.X : size.Y;
        if (IsHorizontal ? !view.Rect.HasOwnHeight : !view.Rect.HasOwnWidth)
            view.Dock(IsHorizontal ? Side.Left : Side.Top, rowLength);

        rows.Add(new Row { View = view, Home = view.Rect.AnchoredPosition, Index = -1 });
    }

    private void RemoveRows()
    {
        foreach (Row row in rows)
            row.View.SceneObject.Destroy();

        rows.Clear();
    }

    private void ForgetEntries()
    {
        foreach (ref Row row in CollectionsMarshal.AsSpan(rows))
            row.Index = -1;
    }

    private struct Row
    {
        public Component View;

        /// <summary>The row's position when it shows the first entry.</summary>
        public Vector2 Home;
        public int Index;
    }
}
