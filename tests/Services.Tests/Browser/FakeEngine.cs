/*
 * Keeps logged lines and opened addresses for the tests to check; without a bridge, it stands for
 * a platform that has no browser dialogs.
 */
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Android;

namespace Kestrane.Services.Tests;

/// <summary>A stand-in for the engine that runs a browser.</summary>
internal sealed class FakeEngine(INativeBridge? bridge = null) : IBrowserEngine
{
    public List<string> Lines { get; } = [];
    public List<Uri> Opened { get; } = [];

    public INativeBridge? NativeBridge => bridge;
    public Size ScreenSize => new(540f, 960f);

    public void Log(string message)
    {
        // List isn't thread-safe, so log calls must take turns.
        lock (Lines)
            Lines.Add(message);
    }

    public void OpenUrl(Uri address) => Opened.Add(address);
}
