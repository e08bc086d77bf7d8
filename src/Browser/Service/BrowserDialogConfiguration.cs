/*
 * Selects what is cleared and how Android hosts the browser. BrowserService uses these defaults if
 * it gets no configuration.
 */
namespace Brumedo.Browser.Contract;

public class BrowserDialogConfiguration
{
    /// <summary>
    /// With None, BrowserService clears nothing.
    /// </summary>
    public ClearCacheAction ClearCacheAction { get; set; } = ClearCacheAction.ClearAll;
    public AndroidBrowserHostingMode AndroidHostingMode { get; set; } = AndroidBrowserHostingMode.DedicatedActivity;
}

public enum ClearCacheAction
{
    None = 0,
    ClearRam = 1,
    ClearAll = 2
}

public enum AndroidBrowserHostingMode
{
    DedicatedActivity = 0,
    AttachToHostActivity = 1
}
