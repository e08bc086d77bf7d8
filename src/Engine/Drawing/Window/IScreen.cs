namespace Kestrane.Engine;

/// <summary>What the game is seen on. There is none when it runs headless.</summary>
internal interface IScreen : IDisposable
{
    /// <summary>The size of the picture in pixels.</summary>
    Vector2 Size { get; }
    bool HasFocus { get; }
    bool IsMinimised { get; }
    int RefreshRate { get; }

    /// <summary>Calls <see cref="GameHost.RunFrame"/> again and again until <see cref="Close"/> or the player ends it.</summary>
    void Run();
    void Close();
    void Resize(Vector2 size);

    /// <summary>Takes over frame rate, vertical sync, hidden pointer and the like after they were changed.</summary>
    void ApplySettings();

    /// <summary>Draws what the cameras see, and the canvases over it.</summary>
    void Draw();
    Picture Capture();
}
