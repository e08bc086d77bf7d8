using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser.Android;

namespace Brumedo.Ludix.Browser;

/// <summary>What the browser needs of the engine around it.</summary>
public interface IBrowserEngine
{
    /// <summary>Null where the platform has no browser that can be shown over the game.</summary>
    INativeBridge? NativeBridge { get; }

    /// <summary>In pixels.</summary>
    Size ScreenSize { get; }

    /// <summary>The caller makes sure that the message holds no secrets.</summary>
    void Log(string message);

    /// <summary>Opens the address in the system's own browser.</summary>
    void OpenUrl(Uri address);
}
