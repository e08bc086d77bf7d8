using Browser.Ng;
using Browser.Ng.Dialogs;
using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser.Adapters;

/// <summary>Creates dialogs without starting their browsers, which start when they are needed.</summary>
public class LudixBrowserPlatformServicesAdapter(
    IBrowserService ludixBrowserService, BrowserContainerStyle? containerStyle, BrowserDialogConfiguration? dialogConfiguration,
    IBrowserEngine engine) : IBrowserPlatformServices
{
    private readonly IBrowserService ludixBrowserService =
        ludixBrowserService ?? throw new ArgumentNullException(nameof(ludixBrowserService));

    public int BrowserUrlLengthLimit => 2048;

    /// <summary>Creates a dialog. The timeout and the messages are ignored, because the caller that opens the dialog handles them.</summary>
    public global::Browser.Ng.Dialogs.IBrowserDialog CreateBrowserDialog(string? dialogUrl, TimeSpan httpTimeout, DialogMessages messages) =>
        new LudixBrowserDialogAdapter(ludixBrowserService, dialogUrl, containerStyle, dialogConfiguration, engine);

    public Task ClearCookies(string hostName) => throw new NotImplementedException();
}
