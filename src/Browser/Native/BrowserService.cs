using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Android;
using Jorn.Serialization;

namespace Brumedo.Ludix.Browser;

/// <summary>Starts a browser of the platform for each dialog.</summary>
public class BrowserService(IDtoFormatter dtoFormatter, IBrowserEngine engine) : IBrowserService
{
    public async Task<IBrowserDialog> CreateBrowserDialog(BrowserDialogConfiguration? configuration)
    {
        configuration ??= new BrowserDialogConfiguration();
        IBrowser browser = await BrowserNewInstance(configuration);
        switch (configuration.ClearCacheAction)
        {
            case ClearCacheAction.ClearRam:
                browser.ClearRAMCache();
                break;
            case ClearCacheAction.ClearAll:
                browser.ClearAllCache();
                break;
        }

        return new BrowserDialog(browser);
    }

    /// <summary>
    /// Opens an address outside the game. Only web pages with HTTPS are allowed, because the system could run a program for other addresses.
    /// </summary>
    public void OpenExternal(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme == Uri.UriSchemeHttps)
            engine.OpenUrl(address);
        else
            engine.Log("An address that is no secure web page was not opened outside the game.");
    }

    private async Task<IBrowser> BrowserNewInstance(BrowserDialogConfiguration configuration)
    {
        if (engine.NativeBridge is not { } bridge)
            throw new NotSupportedException("Current platform is not supported");

        AndroidBrowser browser = new(dtoFormatter, SynchronizationContext.Current, configuration.AndroidHostingMode, bridge, engine.Log);
        await browser.Initialize();
        return browser;
    }
}
