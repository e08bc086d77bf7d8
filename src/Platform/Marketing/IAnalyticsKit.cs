namespace Kestrane.Platform;

/// <summary>A vendor's service that counts what players do.</summary>
public interface IAnalyticsKit
{
    /// <summary>Whether everything is there that it needs on this device.</summary>
    Task<bool> CheckDependencies();

    void SwitchAnalytics(bool isOn);
    void SwitchCrashReports(bool isOn);

    /// <summary>The player whose crashes are reported.</summary>
    void SetUser(string id);

    void Log(string name, IReadOnlyDictionary<string, object> values);

    /// <summary>Covers all kinds of consent: storage, analytics, and personalised adverts.</summary>
    void SetConsent(bool isGranted);
}
