/*
 * Checks where views end up when they are anchored, docked, stacked, wrapped, fitted or grown, and
 * that reading a place or size gives the current one. Cases pairs a function that builds a view
 * with the place it must get, and PlaceEachKindOfView builds each in a fresh area of 400 x 200.
 * The helpers at the end build the contents and return the view to be measured. The other tests
 * change views that are already laid out. Numbers can be worked out by hand because text has a
 * fixed width for each letter.
 */
namespace Kestrane.Engine.Tests;

/// <summary>A text of the stand-in font at size 10 is 5 wide for each letter and 12 high.</summary>
public class LayoutShould : IDisposable
{
    /// <summary>
    /// At this size "word" is 20 x 12, and "word word" is 45 wide on one line or 20 x 24 on two.
    /// </summary>
    private static readonly TextStyle small = new("None", 10f, Color.Black);

    /// <summary>
    /// With "OK" such a button keeps 160 x 136. Forty letters are 200 wide and stretch it to 256,
    /// its height unchanged.
    /// </summary>
    private static readonly ButtonStyle button = new("buttonOrange", small);

    private readonly HeadlessGame game = new(typeof(LayoutShould).Assembly);
    private readonly Rect canvas;

    public LayoutShould() => canvas = game.Host.Scenes.Active.AddCanvas("Canvas");

    /// <summary>The views that are laid out in an area of 400 x 200, and the place that each must get: left, top, width, height.</summary>
    public static TheoryData<string, Func<Rect, Component>, float, float, float, float> Cases => new()
    {
        { "nothing said", area => Box(area, 100f, 50f), 150, 75, 100, 50 },
        { "fill", area => area.Area().Fill(new Insets(10f, 20f, 30f, 40f)), 10, 20, 360, 140 },
        { "fill beyond", area => area.Area().Fill(-12f), -12, -12, 424, 224 },
        { "dock top", area => area.Area().Dock(Side.Top, 50f, inset: 10f), 10, 10, 380, 50 },
        { "dock bottom", area => area.Area().Dock(Side.Bottom, 50f), 0, 150, 400, 50 },
        { "dock left", area => area.Area().Dock(Side.Left, 50f, inset: 10f), 10, 10, 50, 180 },
        { "dock right", area => area.Area().Dock(Side.Right, 50f, inset: 10f), 340, 10, 50, 180 },
        { "corner", area => Box(area, 100f, 50f).At(Spot.BottomRight, 10f, 20f), 290, 130, 100, 50 },
        { "out of a corner", area => Box(area, 100f, 50f).At(Spot.TopRight, -16f, -16f), 316, -16, 100, 50 },
        { "beside the middle", area => Box(area, 100f, 50f).At(Spot.Middle, 10f, 20f), 160, 55, 100, 50 },
        { "text", area => area.Text("word", small), 190, 94, 20, 12 },
        { "text in a corner", area => area.Text("word", small).At(Spot.TopRight, 4f, 4f), 376, 4, 20, 12 },
        { "text of a given width", area => area.Text("word word", small).Sized(width: 30f), 185, 88, 30, 24 },
        { "holds what is largest", area => Holding(area.Area(), 100f, 60f), 150, 70, 100, 60 },
        { "a badge doesn't count", area => Holding(area.Area(), 100f, 60f, badge: true), 150, 70, 100, 60 },
        { "row", area => Last(area.Row(gap: 10f), 50f, 70f), 195, 85, 70, 30 },
        { "row at a spot", area => Last(area.Row(gap: 10f, align: Spot.TopRight).Fill(), 50f, 70f), 330, 0, 70, 30 },
        { "row with padding", area => Last(area.Row(padding: new Insets(Left: 20f)), 50f, 70f), 200, 85, 70, 30 },
        { "column", area => Last(area.Column(gap: 10f), 50f, 70f), 165, 105, 70, 30 },
        { "column at a spot", area => Last(area.Column(gap: 10f, align: Spot.BottomLeft).Fill(), 50f, 70f), 0, 170, 70, 30 },
        { "grid", area => Last(area.Grid(columns: 2, gap: 10f), 50f, 60f, 70f), 125, 105, 70, 30 },
        { "lines of about the same length", area => Last(area.Lines(longest: 2, gap: 10f, lineGap: 20f), 50f, 60f, 70f), 165, 110, 70, 30 },
        { "what is too wide is drawn smaller", area => Around(area.Fitted(width: 60f)), 170, 90, 60, 20 },
        { "and never wider than its parent", area => Around(area.Area().Sized(60f, 100f).Fitted()), 170, 90, 60, 20 },
        { "and what fits keeps its size", area => Around(area.Fitted(width: 200f)), 140, 80, 120, 40 },
        { "grow", area => Last(area.Row(gap: 10f).Fill(), 100f, 0f).Grow(), 110, 0, 290, 200 },
        { "share", area => Grown(area.Row().Fill(), 1f, 3f), 100, 0, 300, 200 },
        { "grow downwards", area => Grown(area.Column(padding: 10f).Fill(), 1f, 1f), 10, 100, 380, 90 },
        { "hidden ones leave no gap", area => Last(WithHidden(area.Row(gap: 10f)), 50f, 70f), 195, 85, 70, 30 },
        { "placed ones are out of order", area => Last(WithCorner(area.Row(gap: 10f)), 50f, 70f), 195, 85, 70, 30 },
        { "text wraps in a column", area => area.Column().Sized(30f).Text("word word", small), 190, 88, 20, 24 },
        { "text shrinks in a row", area => area.Row().Sized(40f).Text("word word", small), 180, 94, 40, 12 },
        { "picture", area => area.Image("tick"), 152, 52, 96, 96 },
        { "picture in a small place", area => area.Area().Sized(36f, 200f).Image("tick"), 182, 82, 36, 36 },
        { "picture that sticks out", area => area.Area().Sized(36f, 36f).Image("tick").At(Spot.Middle), 152, 52, 96, 96 },
        { "button", area => area.Button("OK", button), 120, 32, 160, 136 },
        { "button with much to say", area => area.Button(new string('m', 40), button), 72, 32, 256, 136 },
        { "text of two lines on a button",
            area => area.Button("word word", button with { Text = small with { Size = 60f } }).Sized(200f, 100f).Label!, 140, 52.5f, 120, 85 },
        { "only text gives way", area => Squeezed(area.Row().Sized(60f)), 190, 94, 40, 12 },
    };

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The cases hold functions, which xUnit can't serialise, so they are listed when the test runs
    /// and not at discovery. For "row", boxes of 50 and 70 with a gap of 10 take 130, start at (400
    /// - 130) / 2 = 135, and put the last one at 195. For "grid", both columns are as wide as the
    /// widest box: 150 in all, so the left edge is at 125 and the second row at 65 + 30 + 10 = 105.
    /// </summary>
    [Theory]
    [MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void PlaceEachKindOfView(
        string name, Func<Rect, Component> build, float left, float top, float width, float height)
    {
        Rect area = canvas.Area().Sized(400f, 200f);
        Rect rect = build(area).Rect;

        // Corner 1 is the top left one. No frame has been run, so reading the corners must itself
        // bring the layout up to date.
        Vector3 areaCorner = area.Corners[1], corner = rect.Corners[1];
        var expected = new Vector4(left, top, width, height);
        // Y points upwards in the scene but the cases count downwards from the top, so the second
        // difference is turned round.
        var found = new Vector4(corner.X - areaCorner.X, areaCorner.Y - corner.Y, rect.Size.X, rect.Size.Y);
        Assert.True(Vector4.Distance(expected, found) < 0.01f, $"{name} should be at {expected}, but is at {found}.");
    }

    [Fact]
    public void BeUpToDateWheneverItIsRead()
    {
        Rect row = canvas.Row(gap: 10f);
        Label text = row.Text("1", small);
        Rect second = Box(row, 20f, 20f);
        Rect popup = canvas.Column().Hidden();
        Label title = popup.Text("Title", small);
        // Settles the layout first. After this no frame is run, so each value below must follow
        // from the change alone.
        game.RunFrame();

        text.Text = "1,000";
        // Five letters take 25, and with the gap of 10 and the box of 20 that makes 55. The row
        // reaches from -27.5 to 27.5, which puts the middle of the box at 17.5.
        Assert.Equal(55f, row.Size.X);
        Assert.Equal(17.5f, second.Position.X);
        second.Hide();
        // The hidden box takes its gap with it.
        Assert.Equal(25f, row.Size.X);

        // The popup is hidden, yet its size must follow too: 12 letters make 60.
        title.Text = "Longer title";
        Assert.Equal(new Vector2(60f, 12f), popup.Size);
        Assert.Equal(new Vector2(60f, 12f), title.Rect.Size);
    }

    [Fact]
    public void LeaveEverythingWhereItIsWhenSwitchedOff()
    {
        Rect column = canvas.Column(gap: 10f);
        Rect first = Box(column, 100f, 50f), second = Box(column, 100f, 50f);
        // From middle to middle it is half of each box and the gap: 25 + 10 + 25.
        Assert.Equal(60f, first.AnchoredPosition.Y - second.AnchoredPosition.Y);

        Arrangement arrangement = column.SceneObject.Get<Arrangement>()!;
        arrangement.IsEnabled = false;
        // Moves the first box from 60 above the second to 60 below it. The new sibling index must
        // have no effect until the arrangement is on again.
        first.AnchoredPosition -= new Vector2(0f, 120f);
        first.SiblingIndex = 1;
        game.RunFrame();
        Assert.Equal(-60f, first.AnchoredPosition.Y - second.AnchoredPosition.Y);
        // The column keeps its last height, 50 + 10 + 50, although the boxes have moved.
        Assert.Equal(110f, column.Size.Y);

        arrangement.IsEnabled = true;
        game.RunFrame();
        // The arrangement now follows the new sibling order, so the second box is on top.
        Assert.Equal(60f, second.AnchoredPosition.Y - first.AnchoredPosition.Y);
    }

    /// <summary>
    /// Without a call to At or a parent that arranges it, the box sits in the middle of its parent.
    /// </summary>
    private static Rect Box(Component parent, float width, float height) => parent.Area().Sized(width, height);

    /// <summary>
    /// The content of 120 x 40 is twice as wide as the 60 that two of the cases allow, so it is
    /// halved to 60 x 20. The fitted area is returned, not the box.
    /// </summary>
    private static Rect Around(Rect fitted)
    {
        Box(fitted, 120f, 40f);
        return fitted;
    }

    /// <summary>
    /// One box sets the width and the other the height, so the area must take the largest of each.
    /// The badge is bigger than both, but being placed with At it must not count.
    /// </summary>
    private static Rect Holding(Rect area, float width, float height, bool badge = false)
    {
        Box(area, width, 10f);
        Box(area, 10f, height);
        if (badge)
            Box(area, 500f, 500f).At(Spot.TopRight);

        return area;
    }

    /// <summary>
    /// Returns the last box, since its place depends on all those before it. Without widths it
    /// would return the area itself.
    /// </summary>
    private static Rect Last(Rect area, params float[] widths)
    {
        Rect last = area;
        foreach (float width in widths)
            last = Box(area, width, 30f);

        return last;
    }

    /// <summary>
    /// Returns the second area, whose place shows the share of both: with 1 and 3 in a width of 400
    /// it starts at 100 and is 300 wide.
    /// </summary>
    private static Rect Grown(Rect area, float first, float second)
    {
        area.Area().Grow(first);
        return area.Area().Grow(second);
    }

    /// <summary>
    /// The box is larger than the whole area, so it would clearly shift the others if it were
    /// counted. WithCorner relies on the same.
    /// </summary>
    private static Rect WithHidden(Rect area)
    {
        Box(area, 500f, 500f).Hidden();
        return area;
    }

    private static Rect WithCorner(Rect area)
    {
        Box(area, 500f, 500f).At(Spot.Top);
        return area;
    }

    /// <summary>
    /// In a row of 60 the box keeps its 20, and the text, which would like 45, has to make do with
    /// 40.
    /// </summary>
    private static Label Squeezed(Rect row)
    {
        Box(row, 20f, 10f);
        return row.Text("word word", small);
    }
}
