using Browser.Ng.Models;

namespace Browser.Ng.Dialogs;

/// <summary>Shows one web page over the game, and passes messages between the two.</summary>
public interface IBrowserDialog
{
    IBrowserControl Control { get; }
    Size MaxSizeWithoutSystemPanels { get; }
    Size MaxSize { get; }
    Rectangle Bounds { get; set; }

    /// <summary>The darkness of the game behind the page, from 0 for none to 1 for black.</summary>
    float Dim { get; set; }

    /// <summary>A hexadecimal colour.</summary>
    string? ActivationBackgroundColor { get; set; }

    /// <summary>Raised before the dialog closes. A handler can keep it open by marking the arguments as handled.</summary>
    event Action<ClosingEventArgs>? Closing;

    event Action? Closed;
    event Action<string>? OnMessage;
    event Action<MessageErrorEventArgs>? OnMessageReceivedError;

    /// <summary>Sends a message to the page, but only if the page belongs to the target origin.</summary>
    Task PostMessageAsync(object? data, string targetOrigin);

    void Show();
    void SetDelayMode();
    void Close();
    void ShowCloseButton();
    void HideCloseButton();
}
