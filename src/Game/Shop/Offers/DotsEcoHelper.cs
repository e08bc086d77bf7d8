using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Some offers do something for nature. Their link leads to the certificate for the player's last purchase, or else to those who give it out.
/// </summary>
public static class DotsEcoHelper
{
    /// <summary>Stands where an offer's link would be.</summary>
    public const string PlaceholderUrl = "dots_eco";
    private const string CONFIG_KEY = "dots_eco", REMOTE_USER_ID_KEY = "remoteUserId";

    /// <summary>The player under a name that tells nothing of her, the same for as long as the game is installed.</summary>
    public static string GetRemoteUserId(Player player, Preferences preferences)
    {
        if (preferences.GetText(REMOTE_USER_ID_KEY) is { Length: > 0 } known)
            return known;

        string id = Texts.HashString(player.nakamaPlayerProfile?.User.Id);
        preferences.SetText(REMOTE_USER_ID_KEY, id);
        return id;
    }

    public static string GenerateUrl(string? lastTransactionId, Player player, TitleData titleData, Preferences preferences) => GenerateUrl(
        titleData.GetDeserializedValue<Config>(CONFIG_KEY) ?? new(), lastTransactionId, GetRemoteUserId(player, preferences), player.DisplayName);

    /// <summary>Empty where nobody gives out any.</summary>
    internal static string GenerateUrl(Config config, string? transactionId, string remoteUserId, string name)
    {
        if (Array.Exists([config.certificates, config.allocationId, config.appToken, transactionId, remoteUserId], string.IsNullOrEmpty))
            return config.home ?? "";

        (string Key, string? Value)[] query =
        [
            ("app_token", config.appToken), ("certificate_info", transactionId), ("impact_qty", "1"), ("allocation_id", config.allocationId),
            ("remote_user_id", remoteUserId), ("name_on_certificate", name), ("certificate_design", "hero-1"), ("uid", "1"),
        ];
        return $"{config.certificates}/link/certificate?{string.Join('&', query.Select(each => $"{each.Key}={Uri.EscapeDataString(each.Value!)}"))}";
    }

    internal sealed class Config
    {
        public string? allocationId, appToken;

        /// <summary>Where certificates are given out, such as "https://certificates.example", and a page that tells of it.</summary>
        public string? certificates, home;
    }
}
