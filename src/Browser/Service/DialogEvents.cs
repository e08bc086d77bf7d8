namespace Brumedo.Browser.Contract;

public class LoadingArgs(string? url, Action? preventNavigationCallback)
{
    public string? Url { get; } = url;

    public void PreventNavigation() => preventNavigationCallback?.Invoke();
}

public class ErrorArgs(int errorCode, string? description, string? url)
{
    public int ErrorCode { get; } = errorCode;
    public string? Description { get; } = description;
    public string? Url { get; } = url;
}
