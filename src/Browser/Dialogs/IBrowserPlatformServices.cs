using Browser.Ng.Dialogs;

namespace Browser.Ng;

/// <summary>What the platform has to offer to those who show web pages over the game.</summary>
public interface IBrowserPlatformServices
{
    int BrowserUrlLengthLimit { get; }

    /// <summary>Returns at once. The browser behind the dialog may start later.</summary>
    IBrowserDialog CreateBrowserDialog(string? dialogUrl, TimeSpan httpTimeout, DialogMessages messages);

    Task ClearCookies(string hostName);
}
