using SkiaSharp;

namespace Kestrane.Engine.Tests;

public class PictureShould
{
    /// <summary>Encodes a picture of four patches: red and green above, blue and white below.</summary>
    private static byte[] Encode(SKEncodedImageFormat format)
    {
        using SKBitmap bitmap = new(40, 20);
        using SKCanvas canvas = new(bitmap);
        (SKColor Color, int X, int Y)[] patches = [(SKColors.Red, 0, 0), (SKColors.Lime, 20, 0), (SKColors.Blue, 0, 10), (SKColors.White, 20, 10)];
        foreach ((SKColor color, int x, int y) in patches)
        {
            using SKPaint paint = new() { Color = color };
            canvas.DrawRect(x, y, 20, 10, paint);
        }

        using SKData data = bitmap.Encode(format, 100);
        return data.ToArray();
    }

    private static SKColor ColorAt(Picture picture, int x, int y)
    {
        using SKBitmap bitmap = SKBitmap.Decode(picture.ToPng());
        return bitmap.GetPixel(x, y);
    }

    [Theory]
    [InlineData(SKEncodedImageFormat.Png)]
    [InlineData(SKEncodedImageFormat.Jpeg)]
    [InlineData(SKEncodedImageFormat.Webp)]
    public void ReadEveryFormatOfTheWeb(SKEncodedImageFormat format)
    {
        Picture? picture = Picture.Decode(Encode(format));

        Assert.NotNull(picture);
        Assert.Equal((40, 20), (picture.Width, picture.Height));
        SKColor lime = ColorAt(picture, 30, 5);
        Assert.True(lime is { Red: < 30, Green: > 225, Blue: < 30 }, $"The patch should be lime, but is {lime}.");
    }

    public static TheoryData<string, byte[]> Rubbish => new()
    {
        { "nothing", [] },
        { "a text", "<html>Not found</html>"u8.ToArray() },
        { "only the start of a file", Encode(SKEncodedImageFormat.Png)[..40] },
    };

    [Theory]
    [MemberData(nameof(Rubbish))]
    public void BeNullWhenTheFileIsNoPicture(string what, byte[] file) => Assert.True(Picture.Decode(file) is null, what);

    [Fact]
    public void BeCutFromTheUpperLeftAndKeepWithinItself()
    {
        Picture picture = Picture.Decode(Encode(SKEncodedImageFormat.Png))!;

        Picture lower = picture.Cut(0, 10, 40, 10, border: 3f);
        Picture white = lower.Cut(20, 0, 500, 500);

        Assert.Equal(SKColors.Blue, ColorAt(lower, 5, 5));
        Assert.Equal(3f, lower.Border.Left);
        Assert.Equal((20, 10), (white.Width, white.Height));
        Assert.Equal(SKColors.White, ColorAt(white, 0, 0));
    }

    /// <summary>A portrait that is round already, or an animal's head with ears, isn't cut.</summary>
    [Fact]
    public void BeRoundUnlessItHasAShapeOfItsOwn()
    {
        Picture photo = Picture.Decode(Encode(SKEncodedImageFormat.Png))!.Round;
        Assert.Equal((0, 0, SKColors.Red), (ColorAt(photo, 0, 0).Alpha, ColorAt(photo, 39, 19).Alpha, ColorAt(photo, 18, 2)));

        using SKBitmap drawn = new(40, 40);
        drawn.SetPixel(1, 0, SKColors.Red);
        Assert.Equal(SKColors.Red, ColorAt(Picture.FromPixels(drawn).Round, 1, 0));
    }

    [Fact]
    public void TakeTheBorderOfADrawingFromItsFirstLine()
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.svg");
        File.WriteAllText(file, """
            <!-- border: 10 20 30 40.5 -->
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 80"><rect width="96" height="80" fill="#ff0000"/></svg>
            """);
        try
        {
            Picture panel = Picture.Open(file)!;
            Assert.Equal(new Vector2(96f, 80f), panel.NaturalSize);
            Assert.Equal(new Insets(10f, 20f, 30f, 40.5f), panel.Border);
            Assert.Equal(SKColors.Red, ColorAt(panel, 95, 79));
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Fact]
    public void ShowTheNearSideOfAMeshAboveTheGround()
    {
        Vector3 wall = new(2f, 2f, 0.2f), cellar = new(2f, 1f, 2f);
        Mesh form = new Mesh().Add(new Mesh().Box(wall, 0f, Color.Red), new(0f, 1f, -1f))
            .Add(new Mesh().Box(wall, 0f, Color.Blue), new(0f, 1f, 1f))
            .Add(new Mesh().Box(cellar, 0f, Color.Lime), new(0f, -0.6f, -1.5f));
        Picture front = Picture.Of(form, 0f), back = Picture.Of(form, 180f);

        Assert.True(ColorAt(front, 128, 128) is { Red: > 100, Green: 0, Blue: 0, Alpha: 255 });
        Assert.True(ColorAt(back, 128, 128) is { Red: 0, Green: 0, Blue: > 100, Alpha: 255 });
        Assert.Equal(0, ColorAt(front, 128, 250).Alpha);
    }
}
