/*
 * Checks a dialog's settings and throws for the first invalid one, so a normal return means that
 * the checked values passed. Validate takes the bounds first and then the dim. The colour is
 * checked separately by ValidateColor.
 */
using System.Text.RegularExpressions;
using Browser.Ng.Dialogs;
using Browser.Ng.Models;

namespace Browser.Ng.Validators;

/// <summary>Throws for settings that are invalid.</summary>
public static class BrowserDialogValidator
{
    /// <summary>
    /// "#1a2B3c" matches, but the short form "#FFF" and the eight digits of "#80FFFFFF" don't.
    /// </summary>
    private static readonly Regex HexColorPattern = new("^#[A-Fa-f0-9]{6}$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);

    public static void Validate(IBrowserDialog dialog)
    {
        ValidateBounds(dialog.Bounds);
        ValidateDim(dialog.Dim);
    }

    public static void ValidateBounds(Rectangle? bounds)
    {
        // This has to come first, because the next checks read the rectangle.
        if (bounds == null)
            throw new InvalidOperationException("Dialog's Bounds is not specified");
        if (bounds.Width < 1)
            throw new InvalidOperationException("Dialog's Width cannot be less than 1");
        if (bounds.Height < 1)
            throw new InvalidOperationException("Dialog's Height cannot be less than 1");
    }

    public static void ValidateDim(float dim)
    {
        // Both ends are valid: 0 and 1 pass, while 1.01 throws.
        if (dim is < 0 or > 1)
            throw new ArgumentOutOfRangeException(nameof(dim), "Dim must be in range [0,1]");
    }

    /// <summary>Checks that the colour has six digits after the hash. Colours with transparency aren't valid.</summary>
    public static void ValidateColor(string? color)
    {
        // Null must be caught before the match, since the regular expression would throw its own
        // exception for it.
        if (string.IsNullOrEmpty(color))
            throw new ArgumentException("Dialog's BackgroundColor cannot be null or empty");
        if (!HexColorPattern.IsMatch(color))
            throw new FormatException($"Wrong hex color value: '{color}'");
    }
}
