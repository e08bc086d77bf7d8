namespace Kestrane.Platform;

/// <summary>An external service that collects statistics about players' actions.</summary>
public interface IAnalyticsKit
{
    /// <summary>Whether the device has everything that the service needs.</summary>
    Task<bool> CheckDependencies();

    void SwitchAnalytics(bool isOn);
    void SwitchCrashReports(bool isOn);

    /// <summary>Sets the player to whom crash reports belong.</summary>
    void SetUser(string id);

    void Log(string name, IReadOnlyDictionary<string, object> values);

    /// <summary>Sets the consent for all purposes: storage, analytics, and personalised adverts.</summary>
    void SetConsent(bool isGranted);
}
