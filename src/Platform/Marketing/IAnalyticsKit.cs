namespace Kestrane.Platform;

/// <summary>A vendor's service that counts what players do.</summary>
public interface IAnalyticsKit
{
    void Log(string name, IReadOnlyDictionary<string, object> values);

    /// <summary>For everything that there is to consent to: to store, to count, and to choose adverts by it.</summary>
    void SetConsent(bool isGranted);
}
