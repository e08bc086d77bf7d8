/*
 * Creates dialogs from one options object, so that callers depend on a small factory interface and
 * not on the platform's services.
 */
using Browser.Ng.Dialogs;

namespace Browser.Ng;

/// <summary>
/// Unset options are passed on as they are: the texts as null, and the timeout as zero.
/// </summary>
public class BrowserDialogOptions
{
    public string? Url { get; set; }
    public TimeSpan HttpTimeout { get; set; }
    public string? RetryMessage { get; set; }
}

public interface IBrowserDialogFactory
{
    IBrowserDialog Create(BrowserDialogOptions options);
}

/// <summary>Creates dialogs of the platform with the given options.</summary>
public class BrowserDialogFactory(IBrowserPlatformServices services) : IBrowserDialogFactory
{
    public IBrowserDialog Create(BrowserDialogOptions options) =>
        services.CreateBrowserDialog(options.Url, options.HttpTimeout, new DialogMessages { RetryMessage = options.RetryMessage });
}
