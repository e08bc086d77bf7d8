namespace Brumedo.Loyalty.Widget;

internal sealed class WidgetShowOptions
{
    public required string StudioCode { get; init; }
    public required string CountryCode { get; init; }
    public required Action WidgetOpenedAction { get; init; }
    public required TimeSpan BrowserDialogOpenTimeout { get; init; }
    public required string WidgetUrl { get; init; }

    /// <summary>The page's origin. Only pages of this origin get the tokens.</summary>
    public required string WidgetOrigin { get; init; }
    public required string? SessionAuthToken { get; init; }
    public required string? SessionAccessToken { get; init; }
}
