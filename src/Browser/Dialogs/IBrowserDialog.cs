using Browser.Ng.Models;

namespace Browser.Ng.Dialogs;

/// <summary>Shows one web page over the game, and passes messages between the two.</summary>
public interface IBrowserDialog
{
    IBrowserControl Control { get; }
    Size MaxSizeWithoutSystemPanels { get; }
    Size MaxSize { get; }
    Rectangle Bounds { get; set; }

    /// <summary>How dark the game behind the page gets: 0 leaves it as it is, 1 makes it black.</summary>
    float Dim { get; set; }

    /// <summary>A hexadecimal colour.</summary>
    string? ActivationBackgroundColor { get; set; }

    /// <summary>A handler keeps the dialog open by marking the arguments as handled.</summary>
    event Action<ClosingEventArgs>? Closing;

    event Action? Closed;
    event Action<string>? OnMessage;
    event Action<MessageErrorEventArgs>? OnMessageReceivedError;

    /// <summary>Only a page of the target origin gets the message.</summary>
    Task PostMessageAsync(object? data, string targetOrigin);

    void Show();
    void SetDelayMode();
    void Close();
    void ShowCloseButton();
    void HideCloseButton();
}
