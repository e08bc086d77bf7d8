using System.Security.Cryptography;

namespace Kestrane.Tolvik;

/// <summary>What logins and reports say about the device.</summary>
public static class DeviceInfoProvider
{
    private const string IDENTIFIER_KEY = "device_identifier";

    public static string GetPlatformType() => "android";
    public static string GetMarketType() => "vrell";

    /// <summary>What the game really runs on.</summary>
    public static string GetSystemName() => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    /// <summary>
    /// Stands for this installation: made at the first start and kept with its data, so that two data folders are two players.
    /// Whoever knows it can log in with it.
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

    /// <summary>The same for reports. Whoever reads them can't log in with it.</summary>
    public static string GetReportedIdentifier(Preferences preferences) => Texts.HashString(GetDeviceIdentifier(preferences));
}
