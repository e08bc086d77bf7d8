using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class TransitionManagerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(TransitionManager).Assembly);
    private readonly TransitionManager manager;
    private readonly List<string> heard = [];

    public TransitionManagerShould()
    {
        game.Host.Assets.AddClasses(typeof(TransitionManagerShould).Assembly);
        game.Host.Scenes.LoadAlone("Game");
        game.RunFrame();
        manager = game.Host.Scenes.Active.AddCanvas("Transitions").Add(new TransitionManagerLayout());
        manager.OnBeginSceneLoad += scene => heard.Add($"loads {scene}");
        manager.OnEndSceneLoad += scene => heard.Add($"loaded {scene}");
        manager.OnBeginSceneUnload += scene => heard.Add($"unloads {scene}");
        manager.OnEndSceneUnload += scene => heard.Add($"unloaded {scene}");
        manager.OnBeginUseExistingScene += scene => heard.Add($"returns to {scene}");
        manager.OnEndUseExistingScene += scene => heard.Add($"is in {scene}");
        manager.OnSceneLoadFail += _ => heard.Add("failed");
    }

    private TransitionCanvas Canvas => manager.GetTransitionCanvas("any");

    [Fact]
    public void LeadIntoAnEventAndBack()
    {
        Go("Dice");
        Assert.Equal(["loads Dice", "entered Dice", "loaded Dice"], heard);
        Assert.Equal("Dice", game.Host.Scenes.Active.Name);

        heard.Clear();
        Go("Game");
        Assert.Equal(["unloads Dice", "returns to Game", "unloaded Dice", "is in Game"], heard);
        Assert.True(manager.IsGameSceneActive());
        Assert.False(manager.IsSceneExist("Dice"));
        Assert.False(Canvas.SceneObject.IsActive);
    }

    [Theory]
    [InlineData("Missing", "loads Missing, failed")]
    [InlineData("Dice", "loads Dice, unloads Dice, failed, unloaded Dice")]
    public void LetThePlayerGoOnWhenASceneCantBeEntered(string scene, string expected)
    {
        game.ExpectsErrors = true;
        Go(scene, fails: true);
        Assert.Equal(expected.Split(", "), heard);
        Assert.True(manager.IsGameSceneActive());
        Assert.False(manager.IsSceneExist(scene));
        Assert.False(Canvas.SceneObject.IsActive);
    }

    public void Dispose() => game.Dispose();

    private void Go(string scene, bool fails = false)
    {
        manager.TranslateToScene(new TestScene(scene, heard, fails)).Forget("Changing the scene");
        game.RunFrame();
        Assert.True(Canvas.SceneObject.IsActive);
        game.Run(3f);
    }

    private sealed class TestScene(string id, List<string> heard, bool fails) : ISceneManager
    {
        public string SceneId => id;

        public Task OnSceneEnter()
        {
            if (fails)
                throw new InvalidOperationException("The scene can't be entered");
            heard.Add($"entered {id}");
            return Task.CompletedTask;
        }
    }

    [Asset("Game")]
    private sealed class GameLayout : SceneLayout
    {
        protected override void Build(Scene scene) => scene.Add<Camera>();
    }

    [Asset("Dice")]
    private sealed class DiceLayout : SceneLayout
    {
        protected override void Build(Scene scene) => scene.Add<Camera>();
    }
}
