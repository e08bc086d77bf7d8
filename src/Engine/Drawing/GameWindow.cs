namespace Kestrane.Engine;

/// <summary>The window on the desktop.</summary>
internal sealed class GameWindow(GameHost host) : IScreen
{
    public Vector2 Size => throw null!;
    public bool HasFocus => throw null!;
    public bool IsMinimised => throw null!;
    public int RefreshRate => throw null!;

    public void Run() => host.RunFrame();
    public void Close() { }
    public void ApplySettings() { }
    public void Draw() { }
    public Picture Capture() => throw null!;
    public void Dispose() { }
}
