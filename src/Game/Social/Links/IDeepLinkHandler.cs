namespace Kestrane.Tarnhold;

/// <summary>Acts on links of one type. It holds the last one until there is room for its popup.</summary>
internal interface IDeepLinkHandler
{
    DeeplinkType DeeplinkType { get; }

    void StoreToken(string token);

    /// <summary>It holds a link that is still worth a popup.</summary>
    bool IsTokenValid();

    /// <summary>Ends when the popup is open, or when there turns out to be nothing to show.</summary>
    Task ShowPopupAsync();
}
