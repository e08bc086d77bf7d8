namespace Kestrane.Engine.Tests;

public class RecyclingListShould : IDisposable
{
    private const int COUNT = 10_000;

    private readonly HeadlessGame game = new(typeof(RecyclingListShould).Assembly);
    private readonly RecyclingList list;
    private readonly List<int> filled = [];

    public RecyclingListShould()
    {
        list = game.Host.Scenes.Active.AddCanvas("Canvas").List(gap: 10f).Sized(800f, 1000f);
        list.ShowRows(new RowLayout(), COUNT, (row, index) =>
        {
            row.Index = index;
            filled.Add(index);
        });
    }

    private ScrollView ScrollView => list.ScrollView;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0f)]
    [InlineData(45f)]
    [InlineData(555_000f)]
    [InlineData(1_098_990f)]
    public void ShowTheVisibleEntriesInTheirPlaces(float place)
    {
        ScrollView.Content.AnchoredPosition = new Vector2(0f, place);
        game.RunFrame();

        Row[] rows = [.. game.Host.Scenes.FindAll<Row>()];
        Assert.InRange(rows.Length, 9, 12);
        Assert.All(rows, row => Assert.Equal(800f, row.Rect.Size.X));
        foreach (Row row in rows)
            Assert.Equal(row.Index * 110f - place, ScrollView.Rect.Corners[1].Y - row.Rect.Corners[1].Y, 0.5f);

        int first = (int)((place + 10f) / 110f);
        int last = Math.Min(COUNT - 1, (int)MathF.Ceiling((place + 1000f) / 110f) - 1);
        IEnumerable<int> inSight = rows.Select(row => row.Index).Where(index => index >= first && index <= last);
        Assert.Equal(Enumerable.Range(first, last - first + 1), inSight.Order());
    }

    [Fact]
    public void FillAnEntryEachTimeItComesIntoSight()
    {
        game.RunFrame();
        Assert.Equal(Enumerable.Range(0, 10), filled);

        filled.Clear();
        ScrollView.Content.AnchoredPosition = new Vector2(0f, 230f);
        game.RunFrame();
        Assert.Equal([10, 11], filled);

        filled.Clear();
        list.Hide();
        list.Show();
        game.RunFrame();
        Assert.Equal(Enumerable.Range(2, 10), filled);
    }

    [Theory]
    [InlineData(0, 0f)]
    [InlineData(100, 10_550f)]
    [InlineData(9999, 1_098_990f)]
    public void PutAnEntryInTheMiddle(int index, float place)
    {
        list.ScrollTo(index);
        Assert.Equal(place, ScrollView.Content.AnchoredPosition.Y);
    }

    /// <summary>Entries are 100 long, and 10 apart.</summary>
    [Fact]
    public void LeaveRoomAtItsEnds()
    {
        (list.RoomAtStart, list.RoomAtEnd) = (60f, 150f);
        list.ShowRows(new RowLayout(), 20, (row, index) => row.Index = index);
        game.RunFrame();
        Assert.Equal(-60f, game.Host.Scenes.FindAll<Row>().Single(row => row.Index == 0).Rect.Corners[1].Y - ScrollView.Rect.Corners[1].Y, 0.5f);

        list.ScrollTo(19);
        Assert.Equal(1400f, ScrollView.Content.AnchoredPosition.Y);
        Assert.Equal([13, 14, 15, 16, 17, 18, 19], Enumerable.Range(0, 20).Where(list.IsInSight));
    }

    [Fact]
    public void ShowEntriesSideBySide()
    {
        RecyclingList row = game.Host.Scenes.Active.AddCanvas("Row").List(gap: 10f, isHorizontal: true).Sized(1000f, 300f);
        row.ShowRows(new RowLayout(), 50, (view, index) => view.Index = index);
        row.ScrollTo(20);
        game.RunFrame();

        Assert.Equal(row.Rect.Position.X, row.FindRow(20)!.Rect.Position.X, 0.5f);
        Assert.Equal(300f, row.FindRow(20)!.Rect.Size.Y);
        Assert.Null(row.FindRow(0));
    }

    [Fact]
    public void ScrollWithoutAllocating()
    {
        filled.Capacity = COUNT;
        Canvases canvases = game.Host.Canvases;
        for (int i = 0; i < 50; i++)
            Scroll();

        Assert.Equal(0, Allocation.Of(Scroll));
        Assert.InRange(game.Host.Scenes.FindAll<Row>(includeHidden: true).Count, 9, 12);

        void Scroll()
        {
            ScrollView.Content.AnchoredPosition += new Vector2(0f, 35f);
            canvases.Arrange();
            canvases.Gather();
        }
    }

    private sealed class Row : Component
    {
        public int Index { get; set; }
    }

    private sealed class RowLayout : CanvasLayout<Row>
    {
        protected override void Build(Rect root, Row view) => root.Area().Sized(100f, 100f);
    }
}
