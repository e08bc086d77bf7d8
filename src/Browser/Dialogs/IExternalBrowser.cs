namespace Browser.Ng.Dialogs;

/// <summary>Opens addresses outside the game.</summary>
public interface IExternalBrowser
{
    void OpenUri(string url);
}
