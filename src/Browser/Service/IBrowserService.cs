namespace Brumedo.Browser.Contract;

/// <summary>Starts browsers inside the game, and hands addresses to the one outside.</summary>
public interface IBrowserService
{
    Task<IBrowserDialog> CreateBrowserDialog(BrowserDialogConfiguration? configuration);
    void OpenExternal(string url);
}
