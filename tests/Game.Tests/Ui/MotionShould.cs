using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class MotionShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(UIScroller).Assembly);
    private readonly Rect row;

    public MotionShould() => row = game.Host.Scenes.Active.AddCanvas("Canvas").Area().Sized(100f, 100f);

    [Theory]
    [InlineData(1, 100f, 0.5f)]
    [InlineData(9, 300f, 0.5f)]
    [InlineData(0, 0f, 1f)]
    public void BringARowToItsPlace(int index, float place, float seconds)
    {
        UIScroller scroller = row.With<UIScroller>();
        scroller.rectTransform = row;
        scroller.points = [Vector2.Zero, new(100f, 50f), new(300f, 50f)];
        scroller.freezeY = true;
        scroller.animationDoneDelayInSeconds = 0f;
        scroller.uiScrollerAnimationStateSettings = [new(UIScrollerState.ReEnter) { MovementTimeInSeconds = 0.5f }];

        Task moving = scroller.SetPositionWithAnimation(index, UIScrollerState.ReEnter);
        game.Run(seconds - 0.1f);
        Assert.False(moving.IsCompleted);
        game.Run(0.2f);
        Assert.True(moving.IsCompletedSuccessfully);
        Assert.Equal(new Vector2(place, 0f), row.AnchoredPosition);
    }

    [Fact]
    public void GoOnWhereItsLastStepHasLed()
    {
        ObjectMover mover = row.With<ObjectMover>();
        mover.movements = [new(new Vector2(100f, 0f), 0.2f), new(new Vector2(0f, 40f), 0.2f)];
        mover.SetInitialPosition(3);
        mover.StartMovement(0);
        mover.StartMovement(1);
        game.Run(0.5f);
        Assert.Equal(new Vector2(400f, 40f), row.AnchoredPosition);
    }

    [Fact]
    public void ArriveWhereItsGoalHasGone()
    {
        Transform goal = game.Host.Scenes.Active.Add<Transform>("Goal");
        goal.MoveTo(new Vector3(500f, 0f, 0f), 1f);
        row.With<CurveMover>().MoveWithCurve(goal, 0.6f);
        game.Run(0.6f);
        Assert.InRange(row.Position.X, 200f, 400f);
        Assert.Equal(goal.Position.X, row.Position.X, 15f);
    }

    [Fact]
    public void GainSpeedUntilItHasArrived()
    {
        Movable rocket = game.Host.Scenes.Active.Add<Movable>("Rocket");
        Task flight = rocket.StartDirectionalMovement(Vector3.UnitY, 10f, 1f, Curve.Linear, at => at.Position.Y >= 15f);
        game.Run(1f);
        Assert.InRange(rocket.Transform.Position.Y, 4.5f, 5.5f);
        game.Run(1.2f);
        Assert.True(flight.IsCompleted);
        Assert.InRange(rocket.Transform.Position.Y, 15f, 15.5f);
    }

    public void Dispose() => game.Dispose();
}
