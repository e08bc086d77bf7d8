namespace Brumedo.Browser.Contract;

/// <summary>A dialog with a web page over the game, as the browser service creates it.</summary>
public interface IBrowserDialog
{
    event Action? OnLoaded;
    event Action<LoadingArgs>? OnLoading;
    event Action<ErrorArgs>? OnError;
    event Action<string>? OnMessage;
    event Action? OnClosed;

    Size MaxSize { get; }
    Rectangle Bounds { get; set; }
    float Dim { get; set; }
    string? ActivationBackgroundColor { get; set; }
    BrowserOrientation Orientation { get; set; }

    void SetCloseButtonVisibility(bool visible);
    void SetContainerStyle(BrowserContainerStyle style);
    void Show();
    void Close();
    void NavigateTo(string url);
    void PostMessage(object? data, string targetOrigin);
}
