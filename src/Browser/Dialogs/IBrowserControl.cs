namespace Browser.Ng.Dialogs;

/// <summary>Navigates a dialog from page to page.</summary>
public interface IBrowserControl
{
    string? Url { get; }

    /// <summary>Raised before a navigation. A handler can stop it by marking the arguments as handled.</summary>
    event Action<NavigatingEventArgs>? UrlNavigating;

    event Action<string?>? UrlNavigated;
    event Action<NavigationFailedArgs>? UrlNavigationFailed;

    void Reload();
    void NavigateTo(string url);
    Task ClearCookies(string hostName);
}
