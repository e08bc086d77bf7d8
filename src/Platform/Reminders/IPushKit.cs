namespace Kestrane.Platform;

/// <summary>A vendor's service that sends players messages over the network, and knows whom to send which.</summary>
public interface IPushKit
{
    /// <summary>The device lets the game notify its player.</summary>
    bool IsAllowed { get; }

    /// <summary>The device has a question for it. Where it has none, the game may notify from the start.</summary>
    bool CanAsk { get; }

    /// <summary>Shows the question, which takes the focus from the game.</summary>
    void Ask();

    void SetUser(string id);
    void SetSubscribed(bool isSubscribed);

    /// <param name="value">A number, a text, yes or no, or a date.</param>
    void SetAttribute(string key, object value);
}
