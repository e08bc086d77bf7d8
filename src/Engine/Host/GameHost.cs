using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// Runs the game: provides the engine's services and runs every frame, in this order: input, awaits, updates, late updates, motions and routines,
/// layout, drawing, removal of destroyed objects. All on one thread.
/// </summary>
public sealed class GameHost : IDisposable
{
    private const float LONGEST_WAIT_FOR_SOUND = 10f;

    [ThreadStatic] private static GameHost? current;

    private readonly GameThread thread;
    private readonly SynchronizationContext? threadBefore;
    private readonly GameHost? hostBefore;
    private readonly DataFolder data;
    private readonly (string Doing, Action Step)[] frame;
    private bool isInFrame;
    private bool hasEnded;
    private bool isSeen;

    /// <summary>
    /// Loads the assets of that assembly, see <see cref="AssetAttribute"/>, and the files beside it on the disk. Throws an <see
    /// cref="AlreadyRunningException"/> when another game uses the data folder.
    /// </summary>
    /// <param name="luck">The seed of all random numbers; the same seed repeats a run.</param>
    public GameHost(Assembly game, string dataFolder, TimeProvider time, int? luck = null)
    {
        NativeHeap.KeepSmall();
        data = new DataFolder(dataFolder, time);
        thread = new GameThread(this);
        threadBefore = SynchronizationContext.Current;
        hostBefore = current;
        Enter();

        Clock = new Clock(time);
        Luck = new Luck(luck);
        Preferences = new Preferences(Path.Combine(dataFolder, "preferences.json"), Report);
        App = new App(this, game, dataFolder);
        Assets = new Assets(this, game);
        Builds = new Builds(this);
        Scenes = new Scenes(this);
        Input = new Input(this);
        Physics = new Physics(this);
        Mixer = new Mixer(this);
        Motions = new Motions(this);
        Canvases = new Canvases(this);
        frame =
        [
            ("reading the input", Input.BeginFrame),
            ("going on with what was awaited", () => thread.Run()),
            ("loading scenes", Scenes.Step),
            ("updating", () => Steps.Update(Clock.GameDelta)),
            ("moving bodies", () => Physics.Step(Clock.GameDelta)),
            ("updating late", () => Steps.LateUpdate(Clock.GameDelta)),
            ("moving", Motions.Step),
            ("playing sounds", Mixer.Step),
            ("running routines", Routines.Step),

            // Components made in this frame are started before they are first drawn.
            ("starting", Steps.Start),
            ("laying out canvases", Canvases.Arrange),
            ("drawing", Draw),
            ("removing what was destroyed", Steps.RemoveDestroyed),
            ("finishing scenes", Scenes.Complete),
            ("saving preferences", () => Preferences.Step(Clock.RealTime)),
        ];
    }

    /// <summary>The host whose game runs on this thread. Only for classes that must offer a static instance.</summary>
    public static GameHost? Current => current;

    public Clock Clock { get; }
    public Luck Luck { get; }
    public Scenes Scenes { get; }
    public Assets Assets { get; }
    public Input Input { get; }
    public Physics Physics { get; }
    public Mixer Mixer { get; }
    public Preferences Preferences { get; }
    public App App { get; }

    internal Builds Builds { get; }
    internal Steps Steps { get; } = new();
    internal Routines Routines { get; } = new();
    internal Motions Motions { get; }
    internal Canvases Canvases { get; }

    /// <summary>Null in a headless game.</summary>
    internal IScreen? Screen { get; private set; }

    /// <summary>Game time, except while the window is minimised. So what was drawn just before that isn't old when the window comes back.</summary>
    internal double TimeInSight { get; private set; }

    /// <summary>Set by the window, also by that of a headless game that is seen.</summary>
    internal bool HasWindow { get; set; }

    /// <summary>Set by a headless game, to know which tasks it must wait for.</summary>
    internal HeadlessWork? Work { get; set; }

    /// <summary>Raised for every error in the engine or in a step that it called; the game goes on.</summary>
    public event Action<string, Exception?>? OnError;

    /// <summary>Loads the graphics driver while the game gets ready. Call it first; a game without a window doesn't need it.</summary>
    public static void LoadDriver()
    {
        NativeHeap.KeepSmall();
        DriverAhead.Load();
    }

    /// <summary>
    /// For everything that is answered from outside, such as a call to the server: a headless game waits for it in real time
    /// before the clock moves on, so that tests don't depend on how fast the answer comes. With a window it does nothing.
    /// </summary>
    public void HoldClockFor(Task outside) => Work?.Outside.Enqueue(outside);

    /// <summary>
    /// Runs a request, such as a call to the server, off the game's thread. A headless game's clock stands still until the answer is
    /// there.
    /// </summary>
    public Task<T> AskOutside<T>(Func<Task<T>> question)
    {
        Task<T> answer = Work is { IsOrdered: true } ? Work.RunInOrder(question) : Task.Run(question);
        HoldClockFor(answer);
        return answer;
    }

    /// <summary>Logs an error that the caller can't recover from; the game goes on.</summary>
    public void Report(string what, Exception? error = null)
    {
        data.Log.Write(error == null ? what : $"{what}: {error}");
        if (current == this)
            RaiseError(what, error);
        else
            thread.Post(_ => RaiseError(what, error), null);
    }

    /// <summary>Writes a diagnostic line to the log file. It doesn't count as an error.</summary>
    public void Note(string what) => data.Log.Write(what);

    /// <summary>
    /// Frees the memory of what has ended, such as a scene. The game stands still for a moment, so call it behind a curtain, or where little moves.
    /// </summary>
    public void FreeMemory()
    {
        if (HasWindow)
            Tidying.TidyNow();
    }

    /// <summary>Opens the window with this scene, and returns when the player has closed it.</summary>
    public void Run(string firstScene)
    {
        // The system takes a while to answer, and the window needs no sound.
        Task<SoundDevice?> speaker = Task.Run(SoundDevice.Find);

        // While the sound library waits for a server that hangs, the program would never end.
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Task.WaitAny([speaker], TimeSpan.FromSeconds(1)) < 0)
                Process.GetCurrentProcess().Kill();
        };

        using GameWindow window = new(this, new Splash(Assets.Folder));
        Task.Run(Simulation.WarmUp).Forget("Warming up the physics");
        Run(firstScene, window, speaker);
    }

    public void Dispose()
    {
        End();
        Physics.Dispose();
        Mixer.Dispose();
        data.Dispose();
        if (current == this)
            Leave();
    }

    /// <summary>Call it when the player truly sees something.</summary>
    internal void NoteFirstPicture()
    {
        if (!isSeen)
            Note("The first picture is seen");
        isSeen = true;
    }

    internal void Run(string firstScene, IScreen screen, Task<SoundDevice?>? speaker = null)
    {
        // On SIGTERM and SIGINT the game ends as if the player had closed the window.
        using PosixSignalRegistration onTerminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInstead);
        using PosixSignalRegistration onInterrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInstead);
        AppDomain.CurrentDomain.UnhandledException += WriteLastWords;
        Screen = screen;
        Note($"Version {App.Version} starts on {RuntimeInformation.OSDescription}");
        try
        {
            LoadFirst(firstScene, speaker).Forget($"Loading the scene {firstScene}");
            screen.Run();
        }
        finally
        {
            End();
            Screen = null;
            Note("Ended");
            AppDomain.CurrentDomain.UnhandledException -= WriteLastWords;
        }
    }

    internal void RunFrame()
    {
        if (isInFrame)
            throw new InvalidOperationException("A frame can't run within another one.");

        isInFrame = true;
        Enter();
        Clock.BeginFrame();
        App.BeginFrame();
        foreach ((string doing, Action step) in frame)
        {
            try
            {
                step();
            }
            catch (Exception error)
            {
                Report($"The engine failed {doing}", error);
            }
        }

        isInFrame = false;
    }

    /// <summary>
    /// The enabled, visible components of exactly that class, in the order in which they were made. This is the live list: only read it, and loop by
    /// index if listeners are called meanwhile.
    /// </summary>
    internal List<T> ActiveComponents<T>() where T : Component => Steps.GetLive<T>(Scenes);

    /// <summary>The nearest component to a place. Worlds with a camera or sun of their own lie far apart, so each finds its own.</summary>
    internal T? FindNearest<T>(Vector3 place) where T : Component
    {
        T? nearest = null;
        float distance = float.MaxValue;
        foreach (T component in ActiveComponents<T>())
        {
            float way = Vector3.DistanceSquared(component.Transform.Position, place);
            if (way < distance)
                (nearest, distance) = (component, way);
        }

        return nearest;
    }

    /// <summary>
    /// Runs awaits between frames, for requests that need the game's thread before they can be answered. Returns false if there were none.
    /// </summary>
    internal bool RunAwaits()
    {
        Enter();
        return thread.Run();
    }

    internal void Watch(Task forgotten, string doing) => Work?.Forgotten.Add((forgotten, doing));

    private async Task LoadFirst(string scene, Task<SoundDevice?>? speaker)
    {
        try
        {
            await Clock.WaitWhile(() => Clock.Frame <= Splash.QUICK_FRAMES);

            NoteFirstPicture();

            // A sound server that hangs never answers. The game is silent then.
            if (speaker is not null && await Task.WhenAny(speaker, Clock.Delay(LONGEST_WAIT_FOR_SOUND)) == speaker)
                Mixer.Open(await speaker);
            await Scenes.LoadAlone(scene);
        }
        catch
        {
            // Without this the window would stay open and empty.
            App.Quit();
            throw;
        }
    }

    private void Draw()
    {
        if (App.IsPaused)
            return;

        TimeInSight += Clock.GameDelta;
        if (App.DrawsFrames)
            Screen?.Draw();
    }

    /// <summary>Binds the game to the current thread.</summary>
    private void Enter()
    {
        current = this;
        if (SynchronizationContext.Current != thread)
            SynchronizationContext.SetSynchronizationContext(thread);
    }

    /// <summary>Restores the thread's previous host, unless that game has ended meanwhile.</summary>
    private void Leave()
    {
        GameHost last = this;
        while (last.hostBefore is { hasEnded: true } ended)
            last = ended;

        current = last.hostBefore;
        SynchronizationContext.SetSynchronizationContext(last.threadBefore);
    }

    private void RaiseError(string what, Exception? error)
    {
        try
        {
            OnError?.Invoke(what, error);
        }
        catch (Exception listenerError)
        {
            data.Log.Write($"A listener to errors failed: {listenerError}");
        }
    }

    private void QuitInstead(PosixSignalContext signal)
    {
        signal.Cancel = true;
        thread.Post(_ => App.Quit(), null);
    }

    private void WriteLastWords(object sender, UnhandledExceptionEventArgs end) =>
        data.Log.Write($"An unhandled exception ends the game: {end.ExceptionObject}");

    private void End()
    {
        if (hasEnded)
            return;

        hasEnded = true;
        App.End();
        Scenes.UnloadAll();
        Steps.RemoveDestroyed();
        Preferences.Save();
        Preferences.Finish();
    }
}
