namespace Kestrane.Engine.Tests;

public class AppShould : HeadlessTest
{
    [Fact]
    public void ReportOnlyALongAbsenceAndEndWhenTheWindowIsClosed()
    {
        List<string> signals = [];
        Host.App.OnFocusChanged += hasFocus => signals.Add($"focus {hasFocus}");
        Host.App.OnPauseChanged += isPaused => signals.Add($"pause {isPaused}");
        Host.App.OnQuit += () => signals.Add("quit");
        Window window = new()
        {
            OnRun = window =>
            {
                window.HasFocus = false;
                Game.Run(3f);
                window.HasFocus = true;
                Game.Run(3f);
                Assert.Empty(signals);

                window.HasFocus = false;
                Game.Run(6f);
                window.HasFocus = true;
                Game.RunFrame();
                window.IsMinimised = true;
                Game.RunFrame();
                window.IsMinimised = false;
                Game.RunFrame();
                Host.App.Quit();
            },
        };

        Host.Run("Empty", window);

        Assert.Equal(["focus False", "focus True", "focus False", "pause True", "pause False", "focus True", "quit"], signals);
        Assert.True(window.IsClosed);
        Assert.Equal("Empty", window.SceneDrawn);
        Assert.False(window.HasDrawnUnseen);
    }

    [Asset("Empty")]
    private sealed class EmptyScene : SceneLayout
    {
        protected override void Build(Scene scene)
        {
        }
    }

    private sealed class Window : IScreen
    {
        public required Action<Window> OnRun { get; init; }
        public string SceneDrawn { get; private set; } = "";
        public bool HasDrawnUnseen { get; private set; }
        public bool IsClosed { get; private set; }
        public Vector2 Size { get; private set; } = new(540f, 960f);
        public bool HasFocus { get; set; } = true;
        public bool IsMinimised { get; set; }
        public int RefreshRate => 60;

        public void Run() => OnRun(this);
        public void Resize(Vector2 size) => Size = size;
        public void Close() => IsClosed = true;
        public void ApplySettings() { }
        public void Draw() => (SceneDrawn, HasDrawnUnseen) = (GameHost.Current!.Scenes.Active.Name, HasDrawnUnseen || IsMinimised);
        public Picture Capture() => throw new NotSupportedException();
        public void Dispose() { }
    }
}
