using Browser.Ng.Dialogs;

namespace Browser.Ng;

/// <summary>The platform's functions for showing web pages over the game.</summary>
public interface IBrowserPlatformServices
{
    int BrowserUrlLengthLimit { get; }

    /// <summary>Creates a dialog. The method returns at once, and the dialog's browser may start later.</summary>
    IBrowserDialog CreateBrowserDialog(string? dialogUrl, TimeSpan httpTimeout, DialogMessages messages);

    Task ClearCookies(string hostName);
}
