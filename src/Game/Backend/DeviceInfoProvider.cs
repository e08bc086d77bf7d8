using System.Security.Cryptography;

namespace Kestrane.Tolvik;

/// <summary>The device's data for logins and reports.</summary>
public static class DeviceInfoProvider
{
    internal const string IDENTIFIER_KEY = "device_identifier";

    public static string GetPlatformType() => "android";
    public static string GetMarketType() => "vrell";

    public static string GetSystemName() => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    /// <summary>
    /// Returns the id of this installation. It is created at the first start and kept in the data folder, so two data folders are two
    /// players. Keep it secret, because it is enough to log in. All servers get the same id, so that the player's islands are found even
    /// after a server's address has changed.
    /// </summary>
    public static string GetDeviceIdentifier(Preferences preferences)
    {
        string identifier = preferences.GetText(IDENTIFIER_KEY);

        if (identifier == "")
        {
            identifier = RandomNumberGenerator.GetHexString(32, lowercase: true);
            preferences.SetText(IDENTIFIER_KEY, identifier);
            preferences.Save();
        }

        return identifier;
    }

    /// <summary>A hash of the device identifier, for reports: it can't be used to log in.</summary>
    public static string GetReportedIdentifier(Preferences preferences) => Texts.HashString(GetDeviceIdentifier(preferences));
}
