using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Android;

namespace Brumedo.Ludix.Browser;

/// <summary>The functions of the game's engine that the browser needs.</summary>
public interface IBrowserEngine
{
    /// <summary>Null if the platform has no browser that can be shown over the game.</summary>
    INativeBridge? NativeBridge { get; }

    /// <summary>The size in pixels.</summary>
    Size ScreenSize { get; }

    /// <summary>Logs a message. The caller has to leave out secrets.</summary>
    void Log(string message);

    /// <summary>Opens the address in the system's default browser.</summary>
    void OpenUrl(Uri address);
}
