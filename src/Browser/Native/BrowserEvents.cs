/*
 * Carries the data of the browser's events. Closing and navigating are allowed at first, and a
 * handler can only forbid them: the flags have private setters, so a later handler can't withdraw
 * an earlier refusal.
 */
namespace Brumedo.Ludix.Browser;

public class ClosingEventArgs : EventArgs
{
    public bool IsClosingPrevented { get; private set; }

    public void PreventClosing() => IsClosingPrevented = true;
}

public class NavigationEventArgs(string? url) : EventArgs
{
    public string? Url { get; } = url;
    public bool IsNavigationPrevented { get; private set; }

    public void PreventNavigation() => IsNavigationPrevented = true;
}

public class NavigationFailedEventArgs(string? url, int errorCode, string? description) : EventArgs
{
    public string? Url { get; } = url;
    public int ErrorCode { get; } = errorCode;
    public string? Description { get; } = description;
}
