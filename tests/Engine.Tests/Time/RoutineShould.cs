namespace Kestrane.Engine.Tests;

public class RoutineShould : HeadlessTest
{
    private readonly List<string> steps = [];

    [Fact]
    public void TakeItsFirstStepAtOnceAndOneEveryFrame()
    {
        Watched owner = Scene.Add<Watched>();
        Routine routine = owner.StartRoutine(Count(3));
        Assert.Equal(["1"], steps);

        Game.RunFrame();
        Assert.Equal(["1", "2"], steps);

        Game.Run(1f);
        Assert.Equal(["1", "2", "3", "end"], steps);
        Assert.False(routine.IsRunning);
    }

    [Fact]
    public void NotTakeASecondStepInTheFrameInWhichItStarts()
    {
        Watched owner = Scene.Add<Watched>();
        owner.When("started", () => owner.StartRoutine(Count(5)));
        Game.RunFrame();
        Assert.Equal(["1"], steps);
    }

    [Fact]
    public void WaitInGameTime()
    {
        Watched owner = Scene.Add<Watched>();
        owner.StartRoutine(WaitHalfASecond());
        Host.Clock.Scale = 0f;
        Game.Run(2f);
        Assert.Empty(steps);

        Host.Clock.Scale = 1f;
        Game.Run(29f / 60f);
        Assert.Empty(steps);

        Game.RunFrame();
        Assert.Equal(["waited"], steps);

        IEnumerator<Wait> WaitHalfASecond()
        {
            yield return Wait.Seconds(0.5f);
            steps.Add("waited");
        }
    }

    [Fact]
    public void RunOthersToTheirEndFirst()
    {
        Watched owner = Scene.Add<Watched>();
        Routine other = owner.StartRoutine(Count(4));
        steps.Clear();
        owner.StartRoutine(Outer());
        Assert.Equal(["1"], steps);

        Game.Run(1f);
        Assert.Equal(["1", "2", "2", "3", "end", "inner has ended", "4", "end", "the other too"], steps);

        IEnumerator<Wait> Outer()
        {
            yield return Wait.For(Count(2));
            steps.Add("inner has ended");
            yield return Wait.For(other);
            steps.Add("the other too");
        }
    }

    [Fact]
    public void CleanUpWhenItIsStopped()
    {
        Watched owner = Scene.Add<Watched>();
        Routine stopped = owner.StartRoutine(Nested());
        Game.RunFrame();
        stopped.Stop();
        Assert.Equal(["1", "2", "end", "outer end"], steps);

        steps.Clear();
        owner.StartRoutine(Nested());
        owner.SceneObject.Destroy();
        Game.RunFrame();
        Assert.Equal(["1", "end", "outer end"], steps);

        IEnumerator<Wait> Nested()
        {
            try
            {
                yield return Wait.For(Count(10));
            }
            finally
            {
                steps.Add("outer end");
            }
        }
    }

    [Fact]
    public void RunToItsNextWaitWhenItStopsAllRoutinesOfItsComponent()
    {
        Watched owner = Scene.Add<Watched>();
        Routine other = owner.StartRoutine(Count(10));
        steps.Clear();
        owner.StartRoutine(StopAll());
        Game.Run(0.1f);

        Assert.Equal(["end", "still here", "clean"], steps);
        Assert.False(other.IsRunning);

        IEnumerator<Wait> StopAll()
        {
            try
            {
                owner.StopRoutines();
                steps.Add("still here");
                yield return Wait.Frame;
                steps.Add("too far");
            }
            finally
            {
                steps.Add("clean");
            }
        }
    }

    [Fact]
    public void BreakOffWhenHiddenAndContinueWhenTheSameStepsAreStartedAgain()
    {
        Watched owner = Scene.Add<Watched>();
        IEnumerator<Wait> counting = Outer();
        Routine routine = owner.StartRoutine(counting);
        owner.Hide();
        owner.Show();
        Game.RunFrame();
        Assert.Equal(["1"], steps);
        Assert.False(routine.IsRunning);

        owner.StartRoutine(counting);
        Game.RunFrame();
        Assert.Equal(["1", "2", "3"], steps);

        // Every interrupted routine must still clean up in the end.
        owner.Hide();
        owner.SceneObject.Destroy();
        Game.RunFrame();
        Assert.Equal(["1", "2", "3", "end"], steps);

        IEnumerator<Wait> Outer()
        {
            yield return Wait.For(Count(10));
        }
    }

    [Fact]
    public void NotStartOnAHiddenObject()
    {
        Watched owner = Scene.Add<Watched>();
        owner.Hide();
        Assert.False(owner.StartRoutine(Count(3)).IsRunning);
        Game.RunFrame();
        Assert.Empty(steps);
    }

    [Fact]
    public void EndWithItsErrorReported()
    {
        Game.ExpectsErrors = true;
        Watched owner = Scene.Add<Watched>();
        Routine failing = owner.StartRoutine(Fail());
        Game.RunFrame();

        Assert.False(failing.IsRunning);
        Assert.Contains("It was made to fail.", Assert.Single(Game.Errors));

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("It was made to fail.");
        }
    }

    private IEnumerator<Wait> Count(int to)
    {
        try
        {
            for (int i = 1; i <= to; i++)
            {
                steps.Add($"{i}");
                yield return Wait.Frame;
            }
        }
        finally
        {
            steps.Add("end");
        }
    }
}
