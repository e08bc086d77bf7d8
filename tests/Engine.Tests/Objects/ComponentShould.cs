/*
 * Pins down which steps a component gets, in which order, and when. The tests add Watched
 * components, which log their steps, then show, hide, move or destroy them and compare the whole
 * log as one string, so that a missing, doubled or swapped step fails alike. Creating and enabling
 * happen at once when a component becomes visible, while starting, updating and the end of a
 * destroyed object wait for a frame. Actions hooked into a step make changes while the engine is
 * still working through the objects.
 */
namespace Kestrane.Engine.Tests;

public class ComponentShould : HeadlessTest
{
    [Fact]
    public void GetItsStepsInOrder()
    {
        Watched watched = Scene.Add<Watched>();
        // No frame has run yet: both steps happen within the call to Add.
        Assert.Equal("created enabled", watched.Steps);

        Game.RunFrame();
        Game.RunFrame();
        watched.Hide();
        watched.Show();
        // Destroy alone adds nothing to the log. The last two steps only come with the next frame,
        // as the two comparisons around it show. Hiding and showing also doesn't bring a second
        // start.
        watched.SceneObject.Destroy();
        Assert.Equal("created enabled started update late update late disabled enabled", watched.Steps);

        Game.RunFrame();
        Assert.Equal(
            "created enabled started update late update late disabled enabled disabled destroyed",
            watched.Steps);
    }

    [Fact]
    public void BeCreatedWhenItIsFirstShown()
    {
        Transform parent = Scene.Add<Transform>();
        parent.Hide();
        Watched watched = parent.Add<Watched>();
        Game.RunFrame();
        Assert.Equal("", watched.Steps);

        parent.Show();
        Assert.Equal("created enabled", watched.Steps);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MissNoStepWhenItIsMovedWhileItIsFirstShown(bool movesItself)
    {
        Transform place = Scene.Add<Transform>();
        Transform view = Scene.Add<Transform>();
        view.Hide();
        Watched parent = view.Add<Watched>();
        // Nothing is created yet, because the view is hidden. Showing it creates the parent and
        // the child in turn, and in the middle of that the child moves to another visible place.
        // It must get both steps exactly once, whether it moves itself or its parent moves it.
        Watched watched = parent.Add<Watched>();
        (movesItself ? watched : parent).When("created", () => watched.Transform.SetParent(place));

        view.Show();
        Assert.Equal("created enabled", watched.Steps);
    }

    [Fact]
    public void BeDisabledWhenItIsMovedWhileItsParentIsBeingHidden()
    {
        Transform pool = Scene.Add<Transform>();
        pool.Hide();
        Watched parent = Scene.Add<Watched>();
        Watched watched = parent.Add<Watched>();
        // The child leaves the parent while the parent is being hidden, and lands below a hidden
        // object. It must be disabled once, neither skipped because it has left nor disabled again
        // by the pool.
        parent.When("disabled", () => watched.Transform.SetParent(pool));

        parent.Hide();
        Assert.Equal("created enabled disabled", watched.Steps);
    }

    [Fact]
    public void NotGetAnEndWithoutABeginning()
    {
        Transform parent = Scene.Add<Transform>();
        parent.Hide();
        Watched watched = parent.Add<Watched>();

        // The component was never visible, so it was never created, and its destruction must not
        // be logged either.
        parent.SceneObject.Destroy();
        Game.RunFrame();

        Assert.Equal("", watched.Steps);
    }

    [Fact]
    public void OnlyBeCreatedWhileItIsSwitchedOff()
    {
        Watched watched = Scene.Add(new SwitchedOffLayout());
        Game.RunFrame();
        Assert.Equal("created", watched.Steps);
        // Switching off the component leaves its object active, which is why it is created at all.
        Assert.True(watched.SceneObject.IsActiveInScene);

        watched.IsEnabled = true;
        Game.RunFrame();
        Assert.Equal("created enabled started update late", watched.Steps);
    }

    [Fact]
    public void NeverStartWhenItWasDestroyedBefore()
    {
        Watched watched = Scene.Add<Watched>();
        // The object goes before its first frame, so it never starts, but its enabling is still
        // matched by a disabling.
        watched.SceneObject.Destroy();
        Game.RunFrame();

        Assert.Equal("created enabled disabled destroyed", watched.Steps);
    }

    [Fact]
    public void HaveStartedBeforeItIsDrawnButHaveItsFirstUpdateInTheNextFrame()
    {
        Watched made = null!;
        Watched maker = Scene.Add<Watched>();
        // What is added during the start step still catches up with the same frame, including
        // update and late update.
        maker.When("started", () => made = Scene.Add<Watched>());
        Game.RunFrame();
        Assert.Equal("created enabled started update late", made.Steps);

        // What is added during the update step is too late for this frame's updates. It is started
        // before the frame ends, and waits for the next one with the rest.
        maker.When("update", () => made = Scene.Add<Watched>());
        Game.RunFrame();
        Assert.Equal("created enabled started", made.Steps);
    }

    [Theory]
    [InlineData("created")]
    [InlineData("enabled")]
    [InlineData("started")]
    [InlineData("update")]
    [InlineData("late")]
    [InlineData("disabled")]
    [InlineData("destroyed")]
    public void NotStopTheOthersWhenItFails(string step)
    {
        Game.ExpectsErrors = true;
        Transform parent = Scene.Add<Transform>();
        parent.Hide();
        Watched failing = parent.Add<Watched>();
        Watched other = parent.Add<Watched>();
        failing.When(step, () => throw new InvalidOperationException("It was made to fail."));

        parent.Show();
        Game.RunFrame();
        // Destroying the object before the second frame means that the chosen step happens only
        // once, so exactly one error is expected below.
        parent.SceneObject.Destroy();
        Game.RunFrame();

        Assert.Equal("created enabled started update late disabled destroyed", other.Steps);
        Assert.Contains("It was made to fail.", Assert.Single(Game.Errors));
    }

    [Fact]
    public void NotBeEnabledBeforeItsFirstStepIsOver()
    {
        Transform parent = Scene.Add<Transform>();
        parent.Hide();
        Watched watched = parent.Add<Watched>();
        Watched added = null!;
        string stepsInFirst = "";
        // The action runs in the middle of the created step. The component added there is complete
        // and follows the hiding and showing at once, hence its four steps. The outer one isn't
        // enabled yet, so it ignores both and is enabled once, after its created step is over.
        watched.When("created", () =>
        {
            added = watched.With<Watched>();
            parent.Hide();
            parent.Show();
            stepsInFirst = watched.Steps;
        });

        parent.Show();

        Assert.Equal("created", stepsInFirst);
        Assert.Equal("created enabled", watched.Steps);
        Assert.Equal("created enabled disabled enabled", added.Steps);
    }

    [Fact]
    public void KeepTheOthersInOrderWhenItHidesThemInTheMiddleOfAFrame()
    {
        Watched first = Scene.Add<Watched>();
        Watched second = Scene.Add<Watched>();
        Watched third = Scene.Add<Watched>();
        // By the time of the first update, the second component has started, so it gets a
        // disabling but no update. The third must not be skipped when the one before it drops out
        // during the loop.
        first.When("update", second.Hide);
        Game.RunFrame();

        Assert.Equal("created enabled started disabled", second.Steps);
        Assert.Equal("created enabled started update late", third.Steps);
    }

    [Fact]
    public void CancelWorkThatMustNotGoOnWithoutIt()
    {
        Watched watched = Scene.Add<Watched>();
        Task delay = Host.Clock.Delay(10f, watched.UntilDestroyed);

        // No frame runs after this, so the token has to be cancelled within Destroy and not with
        // the later destroyed step.
        watched.SceneObject.Destroy();

        Assert.True(delay.IsCanceled);
        Assert.True(watched.UntilDestroyed.IsCancellationRequested);
    }

    [Fact]
    public void BeInTheLiveListOfItsClassWhileItIsVisible()
    {
        Watched[] all = [Scene.Add<Watched>(), Scene.Add<Watched>(), Scene.Add<Watched>()];
        // The list is fetched once and compared twice, so it has to follow the changes by itself.
        List<Watched> live = Host.ActiveComponents<Watched>();

        all[0].Hide();
        all[1].IsEnabled = false;
        Assert.Equal([all[2]], live);

        all[2].SceneObject.Destroy();
        all[0].Show();
        all[1].IsEnabled = true;
        Assert.Equal([all[0], all[1]], live);
    }

    /// <summary>
    /// Build switches the component off before it would be enabled, so its log begins with
    /// "created" alone.
    /// </summary>
    private sealed class SwitchedOffLayout : WorldLayout<Watched>
    {
        protected override void Build(Transform root, Watched view) => view.IsEnabled = false;
    }
}
