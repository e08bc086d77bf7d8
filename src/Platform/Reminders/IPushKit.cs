namespace Kestrane.Platform;

/// <summary>An external service that sends push messages, and selects the players who get them.</summary>
public interface IPushKit
{
    void SetUser(string id);
    void SetSubscribed(bool isSubscribed);

    /// <param name="value">A number, a text, a boolean or a date.</param>
    void SetAttribute(string key, object value);
}
