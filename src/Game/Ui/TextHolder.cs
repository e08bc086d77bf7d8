using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A text or number in a template. Long numbers are abbreviated.</summary>
public sealed class TextHolder : Component
{
    [SceneData] internal Label textEl = null!;
    [SceneData] internal bool useToKMB;
    [SceneData] internal string template = "{0}";

    public void SetText(string text) => textEl.Text = text;

    public void SetTextVisibility(bool isVisible) => textEl.SceneObject.SetActive(isVisible);

    /// <summary>Accepts a text, a number, or a dictionary whose "text" holds one of them.</summary>
    public void Render(object input)
    {
        string text = Convert.ToString(
            input is IReadOnlyDictionary<string, object?> map ? map.GetValueOrDefault("text") : input, CultureInfo.InvariantCulture) ?? "";
        if (useToKMB)
        {
            if (!IsNumber(input, text, out double number))
                throw new FormatException("input is not a number can't parse");
            text = Conversion.FormatNumber(number);
        }
        textEl.Text = string.Format(CultureInfo.InvariantCulture, template.Length == 0 ? "{0}" : template, text);
    }

    private static bool IsNumber(object input, string text, out double number)
    {
        if (input is IDictionary<string, object?> map && map.TryGetValue("text", out object? inner))
            text = Convert.ToString(inner, CultureInfo.InvariantCulture) ?? "";
        return double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
    }
}
