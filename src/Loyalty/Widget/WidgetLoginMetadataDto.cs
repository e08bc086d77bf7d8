#pragma warning disable IDE1006 // Named as they are sent.
namespace Brumedo.Loyalty.Widget.Dto;

/// <summary>Logs the player in on the program's page.</summary>
internal sealed class WidgetLoginMetadataDto
{
    public string? studioCode;
    public string? authToken;
    public string? accessToken;
    public string? countryCode;
    public string? widgetCorrelationId;
}
