namespace Kestrane.Platform;

/// <summary>A vendor's service that counts what players do.</summary>
public interface IAnalyticsKit
{
    /// <summary>Whether everything is there that it needs on this device.</summary>
    Task<bool> CheckDependencies();

    void SwitchAnalytics(bool isOn);
    void SwitchCrashReports(bool isOn);

    /// <summary>Whose crashes it reports.</summary>
    void SetUser(string id);

    void Log(string name, IReadOnlyDictionary<string, object> values);

    /// <summary>For everything that there is to consent to: to store, to count, and to choose adverts by it.</summary>
    void SetConsent(bool isGranted);
}
