/*
 * Checks canvases from layout to input: their size in a window, what they draw and in which order,
 * masks, transparency and presses. Each test builds views on a canvas in a headless game, and
 * Drawn or Canvases.Gather then tells which elements would be drawn. Gather reads the current
 * state, so tests that change the layout run a frame or call Arrange first. The class creates a
 * game for each test and disposes it afterwards.
 */
namespace Kestrane.Engine.Tests;

public class CanvasShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(CanvasShould).Assembly);
    private readonly Rect canvas;

    public CanvasShould() => canvas = game.Host.Scenes.Active.AddCanvas("Canvas");

    private Scene Scene => game.Host.Scenes.Active;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The design of 1080 x 1920 is scaled to fit, and the canvas then grows along the side with
    /// room to spare, up to 1440 wide or 2520 high. A window of 900 x 2100 is scaled by 1.2 and
    /// gives 1080 x 2520; one of 900 x 3000 would give 3600 in height and is held at 2520.
    /// </summary>
    [Theory]
    [InlineData(1080f, 1920f, 1080f, 1920f)]
    [InlineData(540f, 960f, 1080f, 1920f)]
    [InlineData(900f, 2100f, 1080f, 2520f)]
    [InlineData(900f, 3000f, 1080f, 2520f)]
    [InlineData(1500f, 2000f, 1440f, 1920f)]
    [InlineData(1920f, 1080f, 1440f, 1920f)]
    public void FitTheDesignIntoAnyWindow(float width, float height, float canvasWidth, float canvasHeight)
    {
        Rect corner = canvas.Area().Sized(100f, 100f).At(Spot.TopRight);
        // Lays the canvas out once at the old size, so that the test covers a change of size.
        game.RunFrame();
        game.Host.App.WindowSize = new Vector2(width, height);
        game.RunFrame();

        Assert.Equal(canvasWidth, canvas.Size.X, 0.1f);
        Assert.Equal(canvasHeight, canvas.Size.Y, 0.1f);
        // Positions are measured between middles: on a canvas of 1080 x 1920 the corner's middle
        // lies at (490, 910).
        Assert.Equal((canvas.Size - new Vector2(100f)) / 2f, new Vector2(corner.Position.X, corner.Position.Y));

        // The middle of the canvas must be the middle of the window, and a point that is converted to the window and back must stay the
        // same.
        Assert.Equal(new Vector2(width, height) / 2f, canvas.WindowPoint);
        Vector3 back = canvas.FromWindow(corner.WindowPoint);
        Assert.Equal(0f, Vector3.Distance(corner.Position, back), 0.01f);
    }

    /// <summary>A popup's words would otherwise be seen before its panel. A picture that can't be painted at all holds nothing back.</summary>
    [Fact]
    public void ShowWhatLiesOnAPictureWhenItIsPainted()
    {
        Image panel = canvas.Add<Image>().Fill();
        panel.Picture = Picture.Decode(TestCard.Photograph(Color.Red));
        panel.Area().Text("Hello!", new TextStyle("Fredoka", 20f, Color.Black));
        game.RunFrame();
        Assert.Equal([false, true], See());

        // While a tile is underway, the text on the picture stays early. Once the tile is asked
        // for but no longer underway, there is nothing left to wait for.
        Tile copy = new(4, 4) { IsAsked = true, IsUnderway = true };
        panel.Picture!.Tiles.Add(copy);
        Assert.Equal([false, true], See());

        copy.IsUnderway = false;
        Assert.Equal([false, false], See());

        bool[] See() => [.. game.Host.Canvases.Gather()[0].Elements.ToArray().Select(element => element.IsEarly)];
    }

    [Fact]
    public void AllocateNothingWhileNothingChanges()
    {
        Rect grid = canvas.Grid(columns: 40);
        for (int i = 0; i < 1600; i++)
            grid.Text("1,234", new TextStyle("Fredoka", 20f, Color.Black));

        Canvases canvases = game.Host.Canvases;
        // The first rounds may allocate while they lay out and fill lists. The count of 1600 shows
        // that the measured rounds really have labels to draw.
        for (int i = 0; i < 5; i++)
            Assert.Equal(1600, Draw());

        Assert.Equal(0, Allocation.Of(() => Draw()));
        Assert.False(canvases.IsStale);

        int Draw()
        {
            canvases.Arrange();
            return canvases.Gather()[0].Elements.Length;
        }
    }

    [Fact]
    public void DrawInTheOrderOfTheTreeUnlessAnotherOrderIsSet()
    {
        AddPicture(canvas, "a");
        Rect above = AddPicture(canvas, "b");
        AddPicture(above, "b1");
        AddPicture(canvas, "c").Order = -1;
        AddPicture(canvas, "d");
        above.Order = 2;
        AddPicture(canvas, "hidden").Hide();
        AddPicture(canvas, "faded").With<CanvasGroup>().Alpha = 0f;
        AddPicture(Scene.AddCanvas("Upper", order: 3), "e");
        AddPicture(Scene.AddCanvas("Lower", order: -3), "f");

        // Order moves a picture among its siblings together with what lies on it, so b1 follows b
        // behind d. Hidden and fully transparent pictures are left out, and the order of the
        // canvases comes before all this.
        Assert.Equal(["f", "c", "a", "d", "b", "b1", "e"], Drawn().Select(element => element.Component.SceneObject.Name));
    }

    [Fact]
    public void CutMasksByMasks()
    {
        Rect outer = canvas.Area().Sized(400f, 400f);
        outer.With<Mask>().Padding = new Insets(Left: 100f);
        Rect inner = outer.Area().Sized(200f, 1000f);
        inner.With<Mask>();
        AddPicture(inner, "in sight");
        Rect outside = AddPicture(inner, "out of sight").At(Spot.Top);
        // It lies in the same place as the picture that is cut away, but its own Order takes it
        // out of the masks, hence the mask -1 below.
        AddPicture(inner, "free").At(Spot.Top).Order = 1;

        VisibleElement[] drawn = Drawn();
        Assert.Equal(["in sight", "free"], drawn.Select(element => element.Component.SceneObject.Name));
        Assert.Equal(-1, drawn[1].Mask);

        ReadOnlySpan<VisibleMask> masks = game.Host.Canvases.Gather()[0].Masks;
        Assert.Equal(0, masks[drawn[0].Mask].Outer);
        // The outer mask spans -100 to 200 across, after its padding, and -200 to 200 upwards. The
        // inner one spans -100 to 100 and -500 to 500, so their overlap is what remains.
        Assert.Equal(new Bounds(new Vector2(-100f, -200f), new Vector2(100f, 200f)), masks[drawn[0].Mask].Visible);

        List<bool> masked = [];
        outside.SceneObject.Get<Image>()!.OnMasked.Add(masked.Add);
        game.RunFrame();
        outside.At(Spot.Middle);
        game.RunFrame();
        game.RunFrame();
        // Two frames follow the move, but the change is told once.
        Assert.Equal([true, false], masked);
    }

    [Fact]
    public void MultiplyTheAlphaOfGroups()
    {
        canvas.With<CanvasGroup>().Alpha = 0.5f;
        AddPicture(AddPicture(canvas, "a"), "b").With<CanvasGroup>().Alpha = 0.5f;
        Assert.Equal([0.5f, 0.25f], Drawn().Select(element => element.Alpha));
    }

    [Fact]
    public void TakePressesWhenItStandsInTheWorld()
    {
        Camera camera = Scene.Add<Camera>();
        camera.Transform.Angles = new Vector3(20f, 30f, 0f);
        Transform stand = Scene.Add<Transform>();
        stand.Position = camera.Transform.ToWorld(new Vector3(0.5f, 1f, 8f));

        Rect sign = stand.Canvas(200f, 100f, facesCamera: true);
        Button button = sign.Button().Fill();
        int clicks = 0;
        button.OnClick.Add(() => clicks++);
        game.RunFrame();

        // Corners 0 and 3 are the ends of a horizontal edge: 200 units of the canvas make 2 in the
        // world.
        Assert.Equal(2f, Vector3.Distance(sign.Corners[0], sign.Corners[3]), 0.001f);
        Assert.Equal(camera.Transform.Rotation, sign.Rotation);
        Assert.Equal(stand.WindowPoint, button.Transform.WindowPoint);
        game.Click(button);
        Assert.Equal(1, clicks);

        // A thing in front of the canvas takes the press instead, and so does a view over the window.
        MeshView house = Scene.Add<MeshView>();
        // Half of the stand's offset from the camera, so the house lies on the same line of sight
        // at half the distance and covers the button.
        house.Transform.Position = camera.Transform.ToWorld(new Vector3(0.25f, 0.5f, 4f));
        house.With<Collider>().Size = Vector3.One;
        int visits = 0;
        house.With<Button>().OnClick.Add(() => visits++);
        Assert.Throws<InvalidOperationException>(() => game.Click(button));
        game.Click(house);
        Assert.Equal(1, visits);

        // A picture without a button is enough to block the press.
        AddPicture(canvas, "cover").Fill();
        Assert.Throws<InvalidOperationException>(() => game.Click(house));
    }

    private static Rect AddPicture(Rect parent, string name)
    {
        Image image = parent.Add<Image>(name).Sized(100f, 100f);
        // An empty picture is enough for the image to count as drawn.
        image.Picture = new Picture();
        return image.Rect;
    }

    /// <summary>
    /// Runs a frame and joins the elements of all canvases in drawing order. An element's Mask is
    /// an index into the masks of its own canvas, so it can be looked up just there.
    /// </summary>
    private VisibleElement[] Drawn()
    {
        game.RunFrame();
        List<VisibleElement> drawn = [];
        foreach (VisibleCanvas visible in game.Host.Canvases.Gather())
            drawn.AddRange(visible.Elements);

        return [.. drawn];
    }
}
