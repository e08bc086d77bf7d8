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

    /// <summary>Whoever writes sees to it that no secret is in it.</summary>
    void Log(string message);

    /// <summary>With the system's own program for web pages.</summary>
    void OpenUrl(Uri address);
}
