#pragma warning disable IDE1006 // Named as they are sent.
namespace Brumedo.Loyalty.Widget.Dto;

/// <summary>The data with which the page logs the player in.</summary>
internal sealed class WidgetLoginMetadataDto
{
    public string? studioCode;
    public string? authToken;
    public string? accessToken;
    public string? countryCode;
    public string? widgetCorrelationId;
}
