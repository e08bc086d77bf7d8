namespace Kestrane.Tarnhold;

/// <summary>Handles links of one type. Keeps the last one until its popup can be shown.</summary>
internal interface IDeepLinkHandler
{
    DeeplinkType DeeplinkType { get; }

    void StoreToken(string token);

    /// <summary>Whether there is a stored link whose popup should be shown.</summary>
    bool IsTokenValid();

    /// <summary>Completes when the popup is open, or when there is nothing to show.</summary>
    Task ShowPopupAsync();
}
