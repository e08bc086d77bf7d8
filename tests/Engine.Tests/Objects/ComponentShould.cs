namespace Kestrane.Engine.Tests;

public class ComponentShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(ComponentShould).Assembly);

    public void Dispose() => game.Dispose();

    [Fact]
    public void GetItsStepsInOrder()
    {
        Watched watched = game.Host.Scenes.Active.Add<Watched>();
        Assert.Equal("created enabled", watched.Steps);

        game.RunFrame();
        game.RunFrame();
        watched.Hide();
        watched.Show();
        watched.SceneObject.Destroy();
        Assert.False(watched.Exists());

        game.RunFrame();
        Assert.Equal(
            "created enabled started update late update late disabled enabled disabled destroyed",
            watched.Steps);
    }

    private sealed class Watched : Component
    {
        private readonly List<string> steps = [];

        public string Steps => string.Join(' ', steps);

        public override void Created() => steps.Add("created");
        public override void Enabled() => steps.Add("enabled");
        public override void Started() => steps.Add("started");
        public override void Update(float deltaTime) => steps.Add("update");
        public override void LateUpdate(float deltaTime) => steps.Add("late");
        public override void Disabled() => steps.Add("disabled");
        public override void Destroyed() => steps.Add("destroyed");
    }
}
