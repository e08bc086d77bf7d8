/*
 * Carries the data of a dialog's events. Through Handled, a handler can answer the code that
 * raised the event, while the failure and error arguments only report what has happened.
 */
namespace Browser.Ng.Dialogs;

public class ClosingEventArgs : EventArgs
{
    public bool Handled { get; set; }
}

public class NavigatingEventArgs(string? url) : EventArgs
{
    public string? Url { get; } = url;
    public bool Handled { get; set; }
}

/// <summary>
/// Needs no EventArgs as its base, because the event that carries it is a plain Action.
/// </summary>
public class NavigationFailedArgs(string? url, int errorCode, string? description)
{
    public string? Url { get; } = url;
    public int ErrorCode { get; } = errorCode;
    public string? Description { get; } = description;
}

public class MessageErrorEventArgs(string? errorMessage, Exception? exception) : EventArgs
{
    public string? ErrorMessage { get; set; } = errorMessage;
    public Exception? Exception { get; set; } = exception;
}
