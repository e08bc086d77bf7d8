using Browser.Ng.Dialogs;
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Jorn.Serialization;

namespace Kestrane.Tarnhold;

/// <summary>Opens the loyalty program's pages over the game, which is dimmed around them.</summary>
internal sealed class LudixBrowserService(IDtoFormatter formatter, IBrowserEngine engine) : IBrowserService, IExternalBrowser
{
    private const string WIDGET_POPUP_ACTIVATION_BACKGROUND_COLOR = "#00000000";
    private const float WIDGET_POPUP_DIM = 0.8f;

    private readonly BrowserService inner = new(formatter, engine);

    public async Task<Brumedo.Browser.Contract.IBrowserDialog> CreateBrowserDialog(BrowserDialogConfiguration? configuration)
    {
        Brumedo.Browser.Contract.IBrowserDialog dialog =
            await inner.CreateBrowserDialog(configuration ?? new BrowserDialogConfiguration { ClearCacheAction = ClearCacheAction.None });
        dialog.Dim = WIDGET_POPUP_DIM;
        dialog.ActivationBackgroundColor = WIDGET_POPUP_ACTIVATION_BACKGROUND_COLOR;
        return dialog;
    }

    public void OpenExternal(string url) => inner.OpenExternal(url);
    public void OpenUri(string url) => inner.OpenExternal(url);
}
