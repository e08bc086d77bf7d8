using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser;

/// <summary>The platform's browser, which shows one page over the game.</summary>
public interface IBrowser
{
    event Action<NavigationFailedEventArgs>? NavigationFailed;
    event Action<NavigationEventArgs>? Navigating;
    event Action<string?>? NavigationFinished;
    event Action? Closed;
    event Action<ClosingEventArgs>? Closing;
    event Action<string>? OnMessage;

    Rectangle Bounds { get; set; }
    BrowserOrientation Orientation { get; set; }

    void NavigateTo(string url);
    void SetOpacity(float opacity);
    void SetActivationBackgroundColor(string? hexColor);
    void SetCloseButtonVisibility(bool visible);
    void SetContainerStyle(BrowserContainerStyle style);
    void Show();
    void Close();

    /// <summary>Sends a message to the page, but only if the page belongs to the target origin.</summary>
    void PostMessage(object? data, string targetOrigin);

    void ClearRAMCache();
    void ClearAllCache();

    Size MaxWindowSize { get; }
}
