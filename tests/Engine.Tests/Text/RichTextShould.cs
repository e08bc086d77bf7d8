namespace Kestrane.Engine.Tests;

public class RichTextShould
{
    [Theory]
    [InlineData("Plain", "Plain", "Plain")]
    [InlineData("", "", "")]
    [InlineData("a<b>b<u>c</u></b>d", "abcd", "a|b:b|c:bu|d")]
    [InlineData("<color=#FF0080>red</color>!", "red!", "red:#FF0080|!")]
    [InlineData("Read <link=\"terms\"><u>this</u></link>", "Read this", "Read |this:u>terms")]
    [InlineData("1 < 2 > 0 <i>x</i></b>", "1 < 2 > 0 <i>x</i></b>", "1 < 2 > 0 <i>x</i></b>")]
    [InlineData("<color=#12>x", "<color=#12>x", "<color=#12>x")]
    [InlineData("<b", "<b", "<b")]
    public void TakeMarkupFromText(string text, string plain, string spans)
    {
        var rich = new RichText();
        rich.Parse("something <b>else");
        rich.Parse(text);

        Assert.Equal(plain, rich.Plain);
        Assert.Equal(spans, string.Join('|', rich.Spans.ToArray().Select(span => Describe(rich, span))));
    }

    [Theory]
    [InlineData("<b>Boss</b>")]
    [InlineData("<link=\"x\">a & b")]
    public void ShowEscapedNamesAsTheyWereWritten(string name)
    {
        var rich = new RichText();
        rich.Parse($"<b>{Label.Escape(name)}</b>");

        Assert.Equal(name, rich.Plain);
        Assert.Equal(1, rich.Spans.Length);
    }

    private static string Describe(RichText rich, TextSpan span)
    {
        string look = (span.IsBold ? "b" : "") + (span.IsUnderlined ? "u" : "")
            + (span.Color is Color color ? $"#{color.R:X2}{color.G:X2}{color.B:X2}" : "")
            + (span.Link is null ? "" : ">" + span.Link);
        return rich.Plain.Substring(span.Start, span.Length) + (look == "" ? "" : ":" + look);
    }
}
