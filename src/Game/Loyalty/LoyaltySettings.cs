namespace Kestrane.Tarnhold;

/// <summary>The addresses of the program's gateway and page. For hosts that exist in no network, see <see cref="LoyaltyHosts"/>.</summary>
internal sealed record LoyaltySettings(string BaseUrl, string WidgetUrl)
{
    public const string STUDIO_CODE = "tallowbeak";

    /// <summary>The addresses of the gateway and the page below one domain.</summary>
    public static LoyaltySettings At(string domain) => new($"https://gateway.{domain}", $"https://widget.{domain}/widget/{STUDIO_CODE}");
}

/// <summary>Which players see the program. Without this setting, all do.</summary>
/// <param name="ftueMinLevel">The level from which the program is visible.</param>
/// <param name="ftueMaxLevel">The level from which the program is open to players who have never bought anything.</param>
internal sealed record LoyaltyFeatureFlagConfig(int ftueMinLevel = 0, int ftueMaxLevel = 0, List<Dictionary<string, object?>>? images = null);

internal sealed record LoyaltyPopupFeatureFlagConfig(bool enabled = false);
