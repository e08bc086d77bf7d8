using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Android;
using Brumedo.Ludix.Browser.Desktop;
using Brumedo.Ludix.Browser.Pages;
using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>
/// Shows web pages over the game, for any <see cref="BrowserService"/> that is made with this engine. Until a host is set with
/// <see cref="Serve"/>, there are no pages, and requests do nothing.
/// </summary>
public sealed class PageManager(GameHost host, IAutoPlayManager autoPlay, ILinks links) : IFeature, IBrowserEngine, IDisposable
{
    /// <summary>The order of the pages: above every scene, but below the message that the connection is lost.</summary>
    private const int ORDER = 2900;
    private const float MESSAGE_SECONDS = 2f, MESSAGE_WIDTH = 900f, MESSAGE_PLACE = 260f;

    private DesktopBrowserPlugin? plugin;
    private PageOverlay? overlay;

    public INativeBridge? NativeBridge => plugin;
    public Size ScreenSize => new(host.App.WindowSize.X, host.App.WindowSize.Y);

    /// <summary>Enables pages, which this host serves. Call it on the game's thread.</summary>
    public void Serve(IPageHost pages)
    {
        SynchronizationContext gameThread = SynchronizationContext.Current!;
        string folder = Path.Combine(host.App.DataFolder, "pages");
        plugin = new DesktopBrowserPlugin(pages, folder, () => ScreenSize, Log, InstalledBrowser.Find)
        {
            OpenOutside = address => gameThread.Post(_ => OpenUrl(address), null),
            ShowMessage = message => gameThread.Post(_ => Tell(message).Forget("Showing a message of the browser"), null)
        };
        plugin.OnViewChanged += () => gameThread.Post(_ => Show(plugin?.View), null);
    }

    public void Log(string message) => host.Note(message);
    public void OpenUrl(Uri address) => links.OpenURL(address.AbsoluteUri);

    public void Dispose()
    {
        plugin?.Dispose();
        plugin = null;
        if (overlay.Exists())
            overlay.SceneObject.Destroy();

        overlay = null;
    }

    /// <summary>Shows a short message that closes by itself.</summary>
    private async Task Tell(string message)
    {
        Rect canvas = host.Scenes.Active.AddCanvas("Message", ORDER + 1);
        canvas.Text(message, Look.HeadingOnColor).Sized(MESSAGE_WIDTH).At(Spot.Bottom, y: MESSAGE_PLACE);
        await host.Clock.Delay(MESSAGE_SECONDS, canvas.UntilDestroyed);
        canvas.SceneObject.Destroy();
    }

    /// <summary>Replaces the page that is shown; null closes it.</summary>
    internal void Show(IPageView? view)
    {
        bool wasOpen = overlay is { IsOpen: true };
        if (view != null && !overlay.Exists())
        {
            Rect canvas = host.Scenes.Active.AddCanvas("Page", ORDER);
            canvas.SceneObject.SurviveSceneLoads();
            overlay = canvas.Add(new PageOverlayLayout());
        }

        overlay?.Render(view);
        bool isOpen = view != null;
        if (isOpen && !wasOpen)
            autoPlay.PauseAutoPlay();
        else if (!isOpen && wasOpen)
            autoPlay.ResumeAutoPlay();
    }
}
