using System.Text;

namespace Kestrane.Engine.Tests;

public class FontsShould
{
    private readonly List<string> notes = [];
    private readonly Fonts fonts;

    public FontsShould() => fonts = new Fonts(Path.Combine(AppContext.BaseDirectory, "assets", "fonts"), notes.Add);

    [Theory]
    [InlineData("LilitaOne")]
    [InlineData("Fredoka")]
    public void DrawNamesFromMostOfTheWorld(string font)
    {
        foreach (Rune letter in "ŻółćŘehořĞışçöNguyễnΕλλάςПривет".EnumerateRunes())
            Assert.True(IsDrawn(font, letter), $"{letter}");
        Assert.Empty(notes);
    }

    [Fact]
    public void DrawABoxForLettersThatNoneHasAndNoteEachOnce()
    {
        foreach (string font in (string[])["LilitaOne", "Fredoka", "Fredoka"])
            Assert.True(IsDrawn(font, new Rune(0x1F47E)));
        Assert.Contains("U+1F47E", Assert.Single(notes), StringComparison.Ordinal);

        // The end of a line, and the sign that asks for a coloured picture.
        Assert.False(IsDrawn("Fredoka", new Rune('\n')) || IsDrawn("Fredoka", new Rune('\uFE0F')));
        Assert.Single(notes);
    }

    private bool IsDrawn(string font, Rune letter) =>
        fonts.Get(font).GetAdvance(letter) > 0f && fonts.Get(font).Measure(letter, 40) != null
        && fonts.Get(font).Paint(letter, 40).Coverage.Any(covered => covered > 0);
}
