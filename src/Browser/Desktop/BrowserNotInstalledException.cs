namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>The desktop has no browser that the game can use.</summary>
public sealed class BrowserNotInstalledException()
    : BrowserInitializationException("This needs Chromium, Chrome or Edge, and none of them is installed.");
