namespace Kestrane.Tarnhold;

/// <summary>Where the program is. These hosts exist in no network; see <see cref="LoyaltyHosts"/>.</summary>
internal static class LoyaltySettings
{
    public const string STUDIO_CODE = "tallowbeak";
    public const string GATEWAY_HOST = "gateway.loyalty.test", WIDGET_HOST = "widget.loyalty.test";
    public const string BASE_URL = $"https://{GATEWAY_HOST}", WIDGET_URL = $"https://{WIDGET_HOST}/widget/{STUDIO_CODE}";
}

/// <summary>Whom the program is for. Without this setting it is for everybody.</summary>
/// <param name="ftueMinLevel">From here on it can be seen.</param>
/// <param name="ftueMaxLevel">From here on it is open also to those who have never bought anything.</param>
internal sealed record LoyaltyFeatureFlagConfig(int ftueMinLevel = 0, int ftueMaxLevel = 0, List<Dictionary<string, object?>>? images = null);

internal sealed record LoyaltyPopupFeatureFlagConfig(bool enabled = false);
