using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Kestrane.Engine;

/// <summary>An SVG file. Its units are those of the design.</summary>
internal sealed partial class DrawingSource : PictureSource
{
    private readonly string text;

    public DrawingSource(string text) : this(text, ReadSize(text)) { }

    private DrawingSource(string text, Vector2 size) : base((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y))
    {
        this.text = text;
        if (BorderLine().Match(text) is { Success: true } border)
            Border = new(Number(border.Groups[1]), Number(border.Groups[2]), Number(border.Groups[3]), Number(border.Groups[4]));
    }

    /// <summary>From the comment <c>border: left top right bottom</c>.</summary>
    public Insets Border { get; }

    public override bool Draw(SKCanvas canvas)
    {
        using SKSvg svg = new();
        if (svg.FromSvg(text) is not { } picture)
            return false;

        canvas.DrawPicture(picture);
        return true;
    }

    private static Vector2 ReadSize(string text)
    {
        Match size = ViewBox().Match(text);
        return size.Success ? new(Number(size.Groups[1]), Number(size.Groups[2])) : throw new InvalidDataException("The drawing has no viewBox.");
    }

    private static float Number(Group digits) => float.Parse(digits.Value, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"viewBox=[""']\s*[\d.-]+[ ,]+[\d.-]+[ ,]+([\d.]+)[ ,]+([\d.]+)")]
    private static partial Regex ViewBox();

    [GeneratedRegex(@"<!--\s*border:\s*([\d.]+)\s+([\d.]+)\s+([\d.]+)\s+([\d.]+)\s*-->")]
    private static partial Regex BorderLine();
}
