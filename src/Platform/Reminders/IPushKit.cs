namespace Kestrane.Platform;

/// <summary>A vendor's service that sends players messages over the network, and knows whom to send which.</summary>
public interface IPushKit
{
    void SetUser(string id);
    void SetSubscribed(bool isSubscribed);

    /// <param name="value">A number, a text, yes or no, or a date.</param>
    void SetAttribute(string key, object value);
}
