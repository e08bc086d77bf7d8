using SkiaSharp;

namespace Kestrane.Engine.Tests;

public class DrawingShould(DrawnFrame frame) : IClassFixture<DrawnFrame>
{
    /// <param name="place">The number of the element on the test card, from the left.</param>
    /// <param name="x">The point to look at, as fractions of the element's place from its upper left corner.</param>
    [Theory]
    [InlineData("a picture that is half filled", 0, 0.25f, 0.5f, "ff0000")]
    [InlineData("its empty half", 0, 0.75f, 0.5f, "000000")]
    [InlineData("a quarter of a cake", 1, 0.75f, 0.25f, "ff0000")]
    [InlineData("the piece before it", 1, 0.25f, 0.25f, "000000")]
    [InlineData("the piece after it", 1, 0.75f, 0.75f, "000000")]
    [InlineData("what a mask shows", 2, 0.75f, 0.5f, "ff0000")]
    [InlineData("the padding of a mask", 2, 0.25f, 0.5f, "000000")]
    [InlineData("what hangs out of a mask", 2, 1.1f, 0.5f, "000000")]
    [InlineData("the middle of a round mask", 3, 0.5f, 0.5f, "ff0000")]
    [InlineData("the corner of a round mask", 3, 0.04f, 0.04f, "000000")]
    [InlineData("the hole in what lies outside of a mask", 4, 0.5f, 0.5f, "000000")]
    [InlineData("what lies outside of a mask", 4, 0.04f, 0.04f, "ff0000")]
    [InlineData("a group that is half faded", 5, 0.5f, 0.5f, "800000")]
    [InlineData("the stroke of a letter", 6, 0.5f, 0.5f, "ff0000")]
    public void ShowOnCanvases(string what, int place, float x, float y, string color) =>
        AssertColor(what, 10 + place * 60 + (int)(x * 50f), 50 + (int)(y * 50f), color);

    [Fact]
    public void PutAnOutlineAroundLetters()
    {
        int blue = 0;
        for (int x = 370; x < 420; x++)
            blue += frame.Picture.GetPixel(x, 75) is { Red: < 60, Blue: > 200 } ? 1 : 0;
        Assert.InRange(blue, 6, 14);
    }

    [Fact]
    public void ShowAPlainPatchForAMissingPicture()
    {
        Assert.NotEqual(SKColors.Black, frame.Picture.GetPixel(455, 75));
        Assert.Single(frame.Errors);
    }

    [Fact]
    public void ShowCanvasesWhileViewsAreCreatedOutOfSight()
    {
        for (int x = 0; x < 540; x += 2)
            Assert.Equal(frame.Picture.GetPixel(x, 75), frame.Later.GetPixel(x, 75));
    }

    [Fact]
    public void KeepVisiblePicturesWhileLargeOnesComeAndGo()
    {
        for (int x = 0; x < 540; x += 2)
            Assert.Equal(frame.Later.GetPixel(x, 75), frame.Last.GetPixel(x, 75));
    }

    [Fact]
    public void PaintPicturesAgainThatWereOutOfSightForLong()
    {
        Assert.SkipUnless(DrawnFrame.HasDisplay, "There is no display.");
        using RealScreen screen = new();
        using HeadlessGame game = new(typeof(DrawnFrame).Assembly) { IsSeen = true, FramesPerSecond = 4 };
        game.Host.App.WindowSize = new Vector2(540f, 960f);
        Scene scene = game.Host.Scenes.Active;
        scene.Add<Camera>().Background = Color.Black;
        Material covered = new() { Texture = Picture.Decode(TestCard.Photograph(Color.Red)) };
        covered.SetNumber(Material.GLOW, 1f);
        MeshView cube = scene.Add<Transform>().Mesh(new Mesh().Box(new Vector3(2f), 0f, Color.White), covered).Standing(0f, 0f, 8f);
        Assert.Equal(SKColors.Red, Look(game));

        cube.SceneObject.SetActive(false);
        game.Run(60f);
        Assert.Equal(SKColors.Black, Look(game));

        cube.SceneObject.SetActive(true);
        game.RunFrame();
        Assert.Equal(SKColors.Red, Look(game));

        // While the window is minimised, all stays. Otherwise the player would come back to an empty one, which fills again piece by piece.
        MeshBuffers seen = cube.Mesh!.Buffers!;
        game.IsSeen = false;
        game.SetAway(true);
        game.Run(60f);
        game.IsSeen = true;
        game.SetAway(false);
        Assert.Same(seen, cube.Mesh.Buffers);
    }

    [Fact]
    public void PaintALargePictureAgainInAnotherSize()
    {
        Assert.SkipUnless(DrawnFrame.HasDisplay, "There is no display.");
        using RealScreen screen = new();
        using HeadlessGame game = new(typeof(DrawnFrame).Assembly) { IsSeen = true, FramesPerSecond = 4 };
        game.Host.App.WindowSize = new Vector2(540f, 960f);
        Image image = game.Host.Scenes.Active.AddCanvas("Large").Add<Image>().At(Spot.Middle);
        image.Picture = Picture.Decode(TestCard.Photograph(Color.Red, side: 700));

        foreach (float scale in (ReadOnlySpan<float>)[1f, 0.3f, 1f])
        {
            image.Transform.LocalScale = new Vector3(scale);
            Assert.Equal(SKColors.Red, Look(game));
            game.Run(20f);
            Assert.Equal(SKColors.Red, Look(game));
        }
    }

    [Fact]
    public void ShowTheLatestPictureOfAFilm()
    {
        Assert.Equal(SKColors.Red, frame.Picture.GetPixel(35, 175));
        Assert.Equal(SKColors.Lime, frame.Later.GetPixel(35, 175));
    }

    [Theory]
    [InlineData("the nearer of two cubes", 270, 480, "00ff00")]
    [InlineData("its edge, which hides the other one", 270, 480 + 140, "00ff00")]
    [InlineData("the picture on a cube", 270, 745, "ff0000")]
    [InlineData("the background", 270, 480 + 160, "000000")]
    public void ShowTheWorld(string what, int x, int y, string color) => AssertColor(what, x, y, color);

    /// <summary>The colour in the middle of the window.</summary>
    private static SKColor Look(HeadlessGame game)
    {
        using SKBitmap picture = SKBitmap.Decode(game.Capture().ToPng());
        return picture.GetPixel(270, 480);
    }

    private void AssertColor(string what, int x, int y, string expected)
    {
        SKColor color = frame.Picture.GetPixel(x, y), wanted = SKColor.Parse(expected);
        int difference = Math.Max(Math.Abs(color.Red - wanted.Red),
            Math.Max(Math.Abs(color.Green - wanted.Green), Math.Abs(color.Blue - wanted.Blue)));
        Assert.True(difference < 12, $"{what} is {color}");
    }
}
