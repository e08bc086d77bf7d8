using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Links for offers that support nature projects: to the certificate for the player's last purchase, or else to the project's home page.
/// </summary>
public static class DotsEcoHelper
{
    /// <summary>Offers have this text in place of a link.</summary>
    public const string PlaceholderUrl = "dots_eco";
    private const string CONFIG_KEY = "dots_eco", REMOTE_USER_ID_KEY = "remoteUserId";

    /// <summary>An anonymous id for the player, which stays the same until the game is reinstalled.</summary>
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

    /// <summary>The link to the certificate; the home page, or an empty text, when settings or the transaction are missing.</summary>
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

        /// <summary>The address of the service that issues certificates, such as "https://certificates.example", and its home page.</summary>
        public string? certificates, home;
    }
}
