namespace Kestrane.Engine;

/// <summary>
/// Runs the game: hands out what it needs and calls every frame, in this order: input, awaits, updates, late updates,
/// motions and routines, layout, drawing, removal of what was destroyed. All on one thread.
/// </summary>
public sealed class GameHost : IDisposable
{
    /// <summary>Knows the assets of that assembly, see <see cref="AssetAttribute"/>, and those beside it on the disk.</summary>
    public GameHost(Assembly game, string dataFolder, TimeProvider time) { }

    /// <summary>The one whose game runs on this thread. Only for classes that must offer a static instance.</summary>
    public static GameHost? Current { get; }

    public Clock Clock { get; }
    public Scenes Scenes { get; }
    public Assets Assets { get; }
    public Input Input { get; }
    public Physics Physics { get; }
    public Mixer Mixer { get; }
    public Preferences Preferences { get; }
    public App App { get; }

    /// <summary>Whatever went wrong in the engine or in a step that it called; the game goes on.</summary>
    public event Action<string, Exception?>? OnError;

    /// <summary>
    /// For everything that is answered from outside, such as a call to the server: a headless frame waits for it in real time
    /// before the clock moves on, so that tests don't depend on how fast the answer comes. With a window it does nothing.
    /// </summary>
    public void HoldClockFor(Task outside) { }

    /// <summary>Opens the window with this scene, and returns when the player has closed it.</summary>
    public void Run(string firstScene) { }
    public void Dispose() { }

    internal Motions Motions { get; }
    internal Canvases Canvases { get; }

    /// <summary>None when headless.</summary>
    internal IScreen? Screen { get; }

    /// <summary>All steps of one frame.</summary>
    internal void RunFrame() { }

    /// <summary>
    /// The enabled, visible components of exactly that class, in the order in which they were made. It is the live list: only
    /// read it, and where listeners are called meanwhile, go through it by index.
    /// </summary>
    internal List<T> ActiveComponents<T>() where T : Component => throw null!;

    /// <summary>For code that gives up on something: logs it, and the game goes on.</summary>
    public void Report(string what, Exception? error = null) { }
}
