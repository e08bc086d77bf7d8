/*
 * Tests loading, replacing and unloading scenes by name, using small layouts declared at the end
 * of the class. A load is a task that only gets on while frames run, so the tests start it and
 * then run the game until it is completed. Load adds a scene next to the others and leaves the
 * active one as it is, while LoadAlone replaces what is there. Logs of Watched components show how
 * far the objects were at a certain moment.
 */
namespace Kestrane.Engine.Tests;

public class ScenesShould : HeadlessTest
{
    [Fact]
    public void CompleteOnlyWhenTheObjectsHaveStarted()
    {
        Task<Scene> loading = Host.Scenes.Load("First");
        Assert.Empty(Host.Scenes.Loaded);

        string stepsAtEnd = "";
        // The log is copied inside the event, because later frames would add to it. Only its
        // beginning is compared, as updates may already have followed.
        Host.Scenes.OnLoaded += _ => stepsAtEnd = Host.Scenes.Find<Watched>()!.Steps;
        Game.RunUntil(() => loading.IsCompleted);

        Assert.StartsWith("created enabled started", stepsAtEnd);
        Assert.Equal("First", Assert.Single(Host.Scenes.Loaded).Name);
        Assert.NotEqual("First", Host.Scenes.Active.Name);

        Host.Scenes.SetActive("First");
        Assert.Equal("First", Host.Scenes.Active.Name);
    }

    [Fact]
    public void LeaveOnlySurvivorsWhenOneIsLoadedAlone()
    {
        Load("First");
        Watched gone = Host.Scenes.Find<Watched>()!;
        Watched lower = Host.Scenes.Active.Add<Transform>().Add<Transform>().Add<Watched>();
        // Only the lowest object is marked, but the two above it must stay as well, or it would
        // lose its place below them.
        lower.SceneObject.SurviveSceneLoads();
        string stepsWhenTheNextBegan = "";
        // The action runs when the object of the second scene is created. By then the old object
        // must already have had its last step.
        SecondScene.OnFirstStep = () => stepsWhenTheNextBegan = gone.Steps;

        Load("Second");

        Assert.False(gone.Exists());
        Assert.EndsWith("disabled destroyed", stepsWhenTheNextBegan);
        Assert.Equal("Second", Assert.Single(Host.Scenes.Loaded).Name);
        Assert.Equal("Second", Host.Scenes.Active.Name);
        Assert.True(lower.Exists());
        Assert.NotNull(lower.Transform.Parent?.Parent);
        // One is the survivor, the other comes from the second scene.
        Assert.Equal(2, Host.Scenes.FindAll<Watched>().Count);
    }

    [Fact]
    public void StayAsTheyAreWhenTheNextOneCannotBeBuilt()
    {
        Load("First");
        // One layout throws while it builds and the other name has no layout. Both tasks must fail
        // without touching the first scene.
        Task<Scene> broken = Host.Scenes.LoadAlone("Broken");
        Task<Scene> missing = Host.Scenes.LoadAlone("Missing");
        Game.RunUntil(() => broken.IsCompleted && missing.IsCompleted);

        Assert.IsType<InvalidOperationException>(broken.Exception!.InnerException);
        Assert.IsType<InvalidOperationException>(missing.Exception!.InnerException);
        Assert.Equal("First", Assert.Single(Host.Scenes.Loaded).Name);
        // The broken layout had already added a component before it threw, and that one must not
        // be left behind.
        Assert.Single(Host.Scenes.FindAll<Watched>());
    }

    [Fact]
    public void WaitForWhatIsPreparedInTheBackground()
    {
        Task<Scene> loading = Host.Scenes.Load("Prepared");
        Game.RunUntil(() => loading.IsCompleted);

        Assert.Equal("prepared", Assert.Single(Host.Scenes.FindAll<Watched>()).SceneObject.Name);
    }

    [Fact]
    public void UnloadOneAndGoOnWithAnother()
    {
        Load("First");
        Task loading = Host.Scenes.Load("Second");
        Game.RunUntil(() => loading.IsCompleted);
        List<string> told = [];
        Host.Scenes.OnUnloaded += scene => told.Add($"unloaded {scene.Name}");
        Host.Scenes.OnActiveChanged += scene => told.Add($"active {scene.Name}");
        Scene first = Host.Scenes.Active;

        Task unloading = Host.Scenes.Unload("First");
        Game.RunUntil(() => unloading.IsCompleted);

        // Another scene becomes active before the unloading is reported, so listeners of the
        // second event already find a valid active scene.
        Assert.Equal(["active Second", "unloaded First"], told);
        Assert.False(first.Add<Watched>().Exists());
        // As an Action, the call drops its task, so the exception must come out of Unload itself
        // and not only from awaiting it.
        Action unloadAgain = () => Host.Scenes.Unload("First");
        Assert.Throws<InvalidOperationException>(unloadAgain);
        Assert.Throws<InvalidOperationException>(() => Host.Scenes.SetActive("First"));
    }

    /// <summary>
    /// Replaces the loaded scenes and returns when the load is over, so that a test can begin from
    /// a known scene.
    /// </summary>
    private void Load(string name)
    {
        Task<Scene> loading = Host.Scenes.LoadAlone(name);
        Game.RunUntil(() => loading.IsCompleted);
    }

    [Asset("First")]
    private sealed class FirstScene : SceneLayout
    {
        protected override void Build(Scene scene) => scene.Add<Watched>();
    }

    [Asset("Second")]
    private sealed class SecondScene : SceneLayout
    {
        /// <summary>
        /// Each thread has its own value, so the action only reaches a scene whose objects are
        /// created on the thread of the test that set it.
        /// </summary>
        [ThreadStatic] public static Action? OnFirstStep;

        protected override void Build(Scene scene) => scene.Add<Watched>().When("created", () => OnFirstStep?.Invoke());
    }

    [Asset("Prepared")]
    private sealed class PreparedScene : SceneLayout, IPrepared
    {
        private string state = "not prepared";

        /// <summary>
        /// Build uses this text as the name of its object. The expected name thus proves that
        /// Prepare ran before Build, and on a thread without a synchronization context.
        /// </summary>
        public void Prepare() => state = SynchronizationContext.Current is null ? "prepared" : "prepared on the game's thread";

        protected override void Build(Scene scene) => scene.Add<Watched>(state);
    }

    [Asset("Broken")]
    private sealed class BrokenScene : SceneLayout
    {
        protected override void Build(Scene scene)
        {
            scene.Add<Watched>();
            throw new InvalidOperationException("It was made to fail.");
        }
    }
}
