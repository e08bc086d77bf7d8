namespace Kestrane.Ombrix;

/// <summary>Reads colours in the notation of web pages: "#5a2fa8" or "gold".</summary>
internal static class WebColors
{
    /// <summary>Null when the text isn't a colour.</summary>
    public static Color? Read(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;

        try
        {
            System.Drawing.Color color = System.Drawing.ColorTranslator.FromHtml(text);
            return color.A == 0 ? null : new Color(color.R, color.G, color.B);
        }
        catch (Exception failure) when (failure is ArgumentException or FormatException or OverflowException)
        {
            return null;
        }
    }
}
