namespace Brumedo.Browser.Contract;

/// <summary>Creates dialogs with web pages inside the game, and opens pages outside it.</summary>
public interface IBrowserService
{
    Task<IBrowserDialog> CreateBrowserDialog(BrowserDialogConfiguration? configuration);
    void OpenExternal(string url);
}
