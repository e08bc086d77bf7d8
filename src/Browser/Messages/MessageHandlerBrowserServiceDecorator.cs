/*
 * Wraps another browser service and connects each dialog that it creates to the shared handler,
 * before the caller receives the dialog.
 */
using Brumedo.Browser.Contract;

namespace Brumedo.Ludix.Browser;

/// <summary>Passes the messages of all dialogs to one handler, until the dialogs are closed.</summary>
public class MessageHandlerBrowserServiceDecorator(IBrowserService inner, IBrowserDialogMessageHandler handler) : IBrowserService
{
    public async Task<IBrowserDialog> CreateBrowserDialog(BrowserDialogConfiguration? configuration)
    {
        IBrowserDialog dialog = await inner.CreateBrowserDialog(configuration);
        dialog.OnMessage += handler.Handle;
        dialog.OnClosed += StopListening;
        return dialog;

        // Captures its own dialog, so closing one doesn't affect the others. It also removes
        // itself, which leaves no subscription of this class on the closed dialog.
        void StopListening()
        {
            // This delegate equals the subscribed one, since both have the same target and method.
            // That is why the removal works.
            dialog.OnMessage -= handler.Handle;
            dialog.OnClosed -= StopListening;
        }
    }

    public void OpenExternal(string url) => inner.OpenExternal(url);
}
