using SkiaSharp;

namespace Kestrane.Engine.Tests;

/// <summary>With the stand-in font at size 10 each letter is 5 wide, and a line is 12 high.</summary>
public class TextLayoutShould
{
    private static readonly TextStyle small = new("None", 10f, Color.Black);

    [Theory]
    [InlineData("ten letter", 50f, 12f, 10f, "ten letter")]
    [InlineData("ten letter", 40f, 12f, 8f, "ten letter")]
    [InlineData("ten letter", 100f, 9f, 7.5f, "ten letter")]
    [InlineData("ten letter", 30f, 30f, 10f, "ten|letter")]
    [InlineData("ten letter", 24f, 30f, 8f, "ten|letter")]
    [InlineData("one two three four", 40f, 20f, 8f, "one two|three four")]
    [InlineData("one\ntwo", 40f, 24f, 10f, "one|two")]
    [InlineData("unbreakable", 27.5f, 12f, 5f, "unbreakable")]
    public void ShrinkToFitAndThenWrap(string text, float width, float height, float size, string lines)
    {
        var layout = new TextLayout(text, small, new FontFace());
        layout.Place(new Vector2(width, height), wraps: false, visibleCharacters: null);

        Assert.Equal(size, layout.Size, 0.1f);
        Assert.Equal(lines, Lines(layout));
        foreach (TextRun run in layout.Runs)
        {
            Assert.InRange(run.X, -0.1f, width - run.Width + 0.1f);
            Assert.InRange(run.Y - run.Font.Descent * layout.Size, -0.1f, height);
            Assert.InRange(run.Y + run.Font.Ascent * layout.Size, 0f, height + 0.1f);
        }
    }

    [Theory]
    [InlineData("one two", 100f, false, 35f, 12f)]
    [InlineData("one two", 30f, false, 15f, 24f)]
    [InlineData("one two", 30f, true, 30f, 12f)]
    [InlineData("one two", 20f, true, 15f, 24f)]
    [InlineData("", 100f, false, 0f, 12f)]
    public void MeasureTheRoomThatItNeeds(string text, float maxWidth, bool shrinksFirst, float width, float height)
    {
        var layout = new TextLayout(text, small, new FontFace());
        Vector2 size = layout.Measure(maxWidth, shrinksFirst);
        Assert.Equal(width, size.X, 0.01f);
        Assert.Equal(height, size.Y, 0.01f);
    }

    [Theory]
    [InlineData(100f, "Captain <Pepper>")]
    [InlineData(56f, "Captain <Pepper>")]
    [InlineData(35f, "Captain <…")]
    public void CutNamesOffWhereTheyCannotShrinkAnyMore(float width, string shown)
    {
        using HeadlessGame game = new(typeof(TextLayoutShould).Assembly);
        Label name = game.Host.Scenes.Active.AddCanvas("Canvas").Text(Label.Escape("Captain <Pepper>"), small).Sized(width, 12f);
        name.IsOneLine = true;
        game.RunFrame();
        Assert.Equal(shown, Lines(name.Layout));

        // The whole name comes back when there is room again.
        name.Sized(100f, 12f);
        game.RunFrame();
        Assert.Equal("Captain <Pepper>", Lines(name.Layout));
    }

    [Theory]
    [InlineData(Spot.Middle, "one two|three six")]
    [InlineData(Spot.Left, "one two three|six")]
    public void LeaveNoWordAloneInTheMiddle(Spot align, string lines)
    {
        var layout = new TextLayout("one two three six", small with { Align = align }, new FontFace());
        Vector2 size = layout.Measure(75f, shrinksFirst: false);
        layout.Place(size, wraps: true, visibleCharacters: null);
        Assert.Equal(lines, Lines(layout));
    }

    [Theory]
    [InlineData(Spot.TopLeft, 0f, 28f)]
    [InlineData(Spot.Middle, 40f, 14f)]
    [InlineData(Spot.BottomRight, 80f, 0f)]
    public void StandWhereItIsAligned(Spot align, float x, float bottom)
    {
        var layout = new TextLayout("four", small with { Align = align }, new FontFace());
        layout.Place(new Vector2(100f, 40f), wraps: false, visibleCharacters: null);

        Assert.Equal(x, layout.Runs[0].X, 0.01f);
        Assert.Equal(bottom, layout.Runs[0].Y - layout.Font.Descent * layout.Size, 0.01f);
    }

    [Fact]
    public void KeepItsPlaceWhileItIsTyped()
    {
        var layout = new TextLayout("one <b>two</b>", small, new FontFace());
        layout.Place(new Vector2(100f, 12f), wraps: false, visibleCharacters: null);
        float start = layout.Runs[0].X;
        layout.Place(new Vector2(100f, 12f), wraps: false, visibleCharacters: 5);

        Assert.Equal(start, layout.Runs[0].X);
        Assert.Equal("one t", string.Concat(layout.Runs.ToArray().Select(run => layout.Text.Substring(run.Start, run.Length))));
    }

    [Fact]
    public void FindTheLinkUnderAPoint()
    {
        var layout = new TextLayout("see <link=\"rules\">rules</link>", small with { Align = Spot.TopLeft }, new FontFace());
        layout.Place(new Vector2(100f, 40f), wraps: false, visibleCharacters: null);

        Assert.Equal("rules", layout.FindLink(new Vector2(22f, 35f)));
        Assert.Null(layout.FindLink(new Vector2(10f, 35f)));
        Assert.Null(layout.FindLink(new Vector2(22f, 10f)));
    }

    [Theory]
    [InlineData("LilitaOne", "LilitaOne")]
    [InlineData("Fredoka", "FredokaBold")]
    public void MeasureRealFontsWithoutAWindow(string name, string bold)
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "assets", "fonts");
        var fonts = new Fonts(folder, _ => { });
        FontFace font = fonts.Get(name);
        float pixels = 100f;
        using var typeface = SKTypeface.FromFile(Path.Combine(folder, name + ".ttf"));
        using var other = new SKFont(typeface, pixels);

        // The other font has no kerning, so the words contain none of the letter pairs that it would move.
        const string WORDS = "moon hill 888";
        var layout = new TextLayout(WORDS, new TextStyle(name, pixels, Color.Black), font);
        float expected = other.MeasureText(WORDS);
        Assert.Equal(expected, layout.Measure(10000f, shrinksFirst: false).X, WORDS.Length / 2f);
        Assert.Equal(fonts.Get(bold).GetAdvance(new('W')), font.Bold.GetAdvance(new('W')));
    }

    private static string Lines(TextLayout layout) =>
        string.Join('|', layout.Runs.ToArray().Select(run => layout.Text.Substring(run.Start, run.Length)));
}
