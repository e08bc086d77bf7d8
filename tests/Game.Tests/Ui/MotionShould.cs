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
    public void KeepAMaskOverItsRectangle()
    {
        row.Sized(300f, 200f);
        row.LocalScale = new Vector3(2f);
        Transform mask = row.Area().Sized(1f, 1f);
        mask.With<SpriteMaskFitToRect>();
        game.Run(0.1f);
        Assert.Equal(new Vector3(300f, 200f, 1f), mask.LocalScale);
        Assert.Equal((row.Corners[0] + row.Corners[2]) / 2f, mask.Position);

        row.Sized(100f, 400f);
        game.Run(0.1f);
        Assert.Equal(new Vector3(100f, 400f, 1f), mask.LocalScale);
    }

    [Fact]
    public void StartEachStepWhereTheLastOneEnded()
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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GainSpeedUntilItHasArrived(bool isOwnDirection)
    {
        Movable rocket = game.Host.Scenes.Active.Add<Movable>("Rocket");
        rocket.Transform.LocalAngles = new Vector3(0f, 0f, 90f);
        Vector3 up = isOwnDirection ? Vector3.UnitX : Vector3.UnitY;
        Task flight = rocket.StartDirectionalMovement(up, 10f, 1f, Curve.Linear, at => at.Position.Y >= 15f, isOwnDirection: isOwnDirection);
        game.Run(1f);
        Assert.InRange(rocket.Transform.Position.Y, 4.5f, 5.5f);
        game.Run(1.2f);
        Assert.True(flight.IsCompleted);
        Assert.InRange(rocket.Transform.Position.Y, 15f, 15.5f);
    }

    [Fact]
    public void GoAndTurnToAPlace()
    {
        Movable boat = game.Host.Scenes.Active.Add<Movable>("Boat");
        int steps = 0;
        boat.SetLocalPosition(new Vector3(10f, 0f, 0f));
        Tween way = boat.MoveToPositionBySpeed(new Vector3(30f, 0f, 0f), 20f, Curve.Linear, () => steps++);
        boat.Transform.LocalAngles = new Vector3(0f, 350f, 0f);
        boat.RotateToRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(30f)), 1f);
        game.Run(0.5f);
        Assert.Equal(20f, boat.Transform.Position.X, 1f);
        Assert.Equal(10f, MathF.IEEERemainder(boat.Transform.Angles.Y, 360f), 6f);
        game.Run(0.6f);
        Assert.False(way.IsRunning);
        Assert.InRange(steps, 20, 200);
        Assert.Equal(30f, boat.Transform.Position.X);
    }

    [Fact]
    public void GrowInToItsOwnSize()
    {
        row.LocalScale = new Vector3(2f, 1f, 1f);
        row.With<GameTweener>().ForTweens = [row];
        game.RunFrame();
        Assert.Equal(0f, row.LocalScale.X, 0.01f);
        game.Run(0.6f);
        Assert.Equal(new Vector3(2f, 1f, 1f), row.LocalScale);
    }

    [Fact]
    public void ListenToAGameEventOnlyWhileItIsShown()
    {
        List<Transform> heard = [];
        row.Hide();
        GameEventListener listener = row.With<GameEventListener>();
        listener._eventAssetReference = "opponentCreated";
        listener.response.Add(heard.Add);
        row.Show();
        game.RunFrame();

        GameEvent happening = game.Host.Assets.Load<GameEvent>("opponentCreated").Result!;
        happening.RegisterListener(listener);
        happening.Raise(row);
        Assert.Equal([row], heard);

        listener.SceneObject.Destroy();
        game.RunFrame();
        happening.Raise(row);
        Assert.Single(heard);
    }

    [Fact]
    public void GrowFurtherWhenAskedTwiceAndGoBack()
    {
        ScaleAnimation growth = row.With<ScaleAnimation>();
        growth.scaleFactor = new Vector3(0.5f);
        game.RunFrame();

        growth.ScaleUp();
        game.Run(0.4f);
        growth.ScaleUp();
        game.Run(0.8f);
        Assert.InRange(row.LocalScale.X, 1.6f, 1.9f);
        game.Run(2f);
        Assert.Equal(1f, row.LocalScale.X, 0.001f);
    }

    [Fact]
    public void GlowNoMoreThanFullyAndFadeAgain()
    {
        GlowAnimation glow = row.With<GlowAnimation>();
        glow.itemToGlow = row.With<Image>();
        glow.itemToGlow.Color = Color.White with { A = 102 };
        glow.scaleFactor = 0.8f;
        game.RunFrame();

        glow.IncreaseGlow();
        game.Run(0.75f);
        Assert.Equal(255, glow.itemToGlow.Color.A);
        game.Run(2f);
        Assert.Equal(102, glow.itemToGlow.Color.A);
    }

    [Fact]
    public void HappenAtItsTimeUnlessItsObjectHasGone()
    {
        List<string> heard = [];
        EventsAfterDelay events = row.With<EventsAfterDelay>();
        events.eventsWithDelays["win"] = [new(0f, () => heard.Add("flash")), new(1.5f, () => heard.Add("bang"))];

        events.FireWithDelays("loss");
        events.FireWithDelays("win");
        Assert.Equal(["flash"], heard);
        game.Run(1.4f);
        Assert.Equal(["flash"], heard);
        game.Run(0.2f);
        Assert.Equal(["flash", "bang"], heard);

        events.FireWithDelays("win");
        row.SceneObject.Destroy();
        game.Run(2f);
        Assert.Equal(["flash", "bang", "flash"], heard);
    }

    [Fact]
    public void TurnWhileItShould()
    {
        UIImageSpin spin = row.With<UIImageSpin>();
        game.Run(1f);
        Assert.Equal(-90f, row.LocalAngles.Z, 3f);

        spin.StopSpin();
        spin.ToggleSpin();
        game.Run(1f);
        Assert.Equal(-90f, row.LocalAngles.Z, 3f);

        spin.StartSpin();
        game.Run(1f);
        Assert.Equal(-180f, row.LocalAngles.Z, 3f);
    }

    /// <summary>The row lies over its page, and half of it is scrolled out at the upper edge of the list.</summary>
    [Fact]
    public void StayWithinTheListThatItLiesOver()
    {
        Rect list = game.Host.Scenes.Active.AddCanvas("List").Area().Sized(200f, 300f);
        list.With<Mask>().Padding = new Insets(Top: 20f);
        Rect entry = list.Area().Sized(100f, 100f);
        entry.AnchoredPosition = new Vector2(0f, 150f);
        entry.Order = 5;
        Mask mask = entry.With<Mask>();
        entry.With<NestedCanvasViewportMask>();
        game.RunFrame();
        game.RunFrame();
        Assert.Equal(new Insets(Left: -50f, Top: 70f, Right: -50f, Bottom: -250f), mask.Padding);

        entry.AnchoredPosition += new Vector2(0f, 0.3f);
        game.RunFrame();
        game.RunFrame();
        Assert.Equal(70f, mask.Padding.Top, 0.01f);
    }

    [Theory]
    [InlineData("the rules", false, "Read <link=\"custom\"><u>the rules</u></link>, all the rules")]
    [InlineData("no such thing", false, "Read the rules, all the rules")]
    [InlineData("", false, "Read the rules, all the rules")]
    [InlineData("", true, "<link=\"custom\"><u>Read the rules, all the rules</u></link>")]
    public void LinkOnlyTheFirstOccurrenceOfAPhrase(string phrase, bool isWhole, string expected)
    {
        TextLinker linker = row.With<TextLinker>();
        linker.label = row.With<Label>();
        linker.label.Text = "Read the rules, all the rules";
        (linker._linkText, linker._linkWholeText, linker._underlineLink) = (phrase, isWhole, true);
        game.RunFrame();
        Assert.Equal(expected, linker.label.Text);
    }

    public void Dispose() => game.Dispose();
}
