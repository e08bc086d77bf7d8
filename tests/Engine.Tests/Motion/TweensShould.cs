namespace Kestrane.Engine.Tests;

public class TweensShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(TweensShould).Assembly);
    private readonly Transform thing;

    public TweensShould() => thing = game.Host.Scenes.Active.Add<Transform>("thing");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ArriveExactlyAndInTime()
    {
        Vector3 goal = new(0.1f, 7.3f, -2.9f);
        int steps = 0;
        thing.Position = new Vector3(123.456f, 0.7f, 3f);
        Tween move = thing.MoveTo(goal, 0.5f, Curve.OutBack).OnStep(() => steps++);

        game.Run(0.5f - 1f / 60f);
        Assert.True(move.IsRunning);
        Assert.NotEqual(goal, thing.Position);

        game.RunFrame();
        Assert.False(move.IsRunning);
        Assert.Equal(goal, thing.Position);
        Assert.Equal(30, steps);
    }

    [Fact]
    public async Task ReplaceOnlyTweensOfTheSameKindOnTheSameObject()
    {
        Transform other = game.Host.Scenes.Active.Add<Transform>();
        Tween first = thing.MoveTo(Vector3.UnitX, 1f), turn = thing.TurnTo(new Vector3(0f, 720f, 0f), 1f, Curve.Linear);
        Tween elsewhere = other.MoveTo(Vector3.UnitX, 1f);
        game.Run(0.5f);

        _ = thing.MoveThrough([Vector3.UnitY], 1f);
        await first;
        Assert.Equal([false, true, true], new[] { first, turn, elsewhere }.Select(each => each.IsRunning));
        Assert.Equal(360f, thing.LocalAngles.Y, 0.01f);

        game.Run(1f);
        Assert.Equal(Vector3.UnitY, thing.Position);
        Assert.Equal(new Vector3(0f, 720f, 0f), thing.LocalAngles);
    }

    [Fact]
    public void GoOnWhileTheirObjectIsHiddenAndEndWithIt()
    {
        var ends = new List<string>();
        async Task Await(Tween tween, string name)
        {
            await tween;
            ends.Add(name);
        }

        Transform lost = game.Host.Scenes.Active.Add<Transform>();
        float pose = 0f;
        Await(thing.ScaleTo(3f, 0.2f), "hidden").Forget("Waiting");
        Await(lost.Animate(60f, value => pose = value), "lost").Forget("Waiting");
        thing.Hide();
        game.RunFrame();
        float before = pose;
        lost.SceneObject.Destroy();
        game.Run(0.1f);
        Assert.Equal(["lost"], ends);
        Assert.Equal(before, pose);

        game.Run(0.2f);
        Assert.Equal(["lost", "hidden"], ends);
        Assert.Equal(new Vector3(3f), thing.LocalScale);
    }

    [Fact]
    public void PauseWithGameTimeUnlessTheyRunInRealTime()
    {
        Transform other = game.Host.Scenes.Active.Add<Transform>();
        thing.MoveTo(Vector3.UnitX, 0.1f);
        other.MoveTo(Vector3.UnitX, 0.1f).InRealTime();
        game.Host.Clock.Scale = 0f;
        game.Run(1f);

        Assert.Equal(Vector3.Zero, thing.Position);
        Assert.Equal(Vector3.UnitX, other.Position);
    }

    [Fact]
    public void TakeNoFrameForADurationOfZero()
    {
        int steps = 0;
        Tween jump = thing.MoveTo(Vector3.UnitX, 0f).OnStep(() => steps++);

        Assert.Equal((false, Vector3.UnitX, 1), (jump.IsRunning, thing.Position, steps));
    }

    [Fact]
    public void SwingThroughTheirPlacesAtAnEvenSpeed()
    {
        Vector3[] places = [new(3f, 0f, 0f), new(3f, 0f, 1f), new(0f, 0f, 5f)];
        var seen = new List<Vector3> { thing.Position };
        thing.MoveThrough(places, 2f, Curve.Linear).OnStep(() => seen.Add(thing.Position));
        game.Run(2f);

        Assert.All(places, place => Assert.True(seen.Min(each => Vector3.Distance(each, place)) < 0.04f));
        float[] steps = [.. seen.Zip(seen.Skip(1), Vector3.Distance).Skip(1)];
        Assert.True(steps.Max() < 1.1f * steps.Min(), $"The speed should be even, but goes from {steps.Min()} to {steps.Max()}.");
    }

    [Fact]
    public void GoOnAfterOneOfThemFailed()
    {
        game.ExpectsErrors = true;
        Tween broken = thing.Animate(1f, _ => throw new InvalidOperationException("broken"));
        thing.MoveTo(Vector3.UnitX, 0.1f);
        game.Run(0.2f);

        Assert.False(broken.IsRunning);
        Assert.Equal(Vector3.UnitX, thing.Position);
        Assert.Contains("broken", Assert.Single(game.Errors));
    }
}
