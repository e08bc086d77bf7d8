using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class UiMoveShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(UiMove).Assembly);
    private readonly Rect screen;
    private readonly UiMove mover;
    private readonly List<string> heard = [];

    public UiMoveShould()
    {
        screen = game.Host.Scenes.Active.AddCanvas("Canvas");
        mover = screen.Add(new UiMoveLayout("coin"));
        mover.destination = screen.Add<Rect>("Counter").At(Spot.TopLeft, 40f, 40f);
        mover.OneFinish = () => heard.Add("one");
        mover.OnFirstOne = () => heard.Add("first");
        mover.OnFinish.Add(() => heard.Add("all"));
        game.RunFrame();
    }

    [Theory]
    [InlineData(0, "all")]
    [InlineData(1, "one first all")]
    [InlineData(3, "one first one one all")]
    public void ReportEachArrivalAndTheEnd(int count, string expected)
    {
        Fly(count);
        game.Run(3f);
        Assert.Equal(expected.Split(' '), heard);
        Assert.Empty(Flying());
    }

    [Fact]
    public void LetEachPictureLeaveFromItsOwnStart()
    {
        Vector3 first = new(100f, 300f, 0f), second = new(900f, 300f, 0f);
        (mover.waitBeorMove, mover.rateOfNew, mover.spread) = (0.5f, 0f, 0f);
        mover.instantiateAllBeforeMove = true;
        mover.amountVfxDup = 3;
        mover.MoveToRoutine([first, second], null, null).Forget("Flying");
        game.Run(1.2f);
        Assert.Equal([first, second, first], Flying().Select(item => item.Transform.Position));
    }

    /// <summary>
    /// The counter is to the upper left of the flying picture. The other place, at which the picture can look instead, is straight to its
    /// left.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0f)]
    [InlineData(true, false, 45f)]
    [InlineData(true, true, 90f)]
    public void TurnTheirHeadTowardsTheirTarget(bool isTurned, bool looksElsewhere, float angle)
    {
        (mover.spread, mover.rotateTowardsTarget, mover.easeType) = (0f, isTurned, Curve.Linear);
        Vector3 counter = mover.destination!.Position, start = counter + new Vector3(400f, -400f, 0f);
        if (looksElsewhere)
            mover.Init(screen.Add<Rect>("Elsewhere").At(Spot.TopLeft, 40f, 240f));
        mover.amountVfxDup = 1;
        for (int flight = 0; flight < 2; flight++)
        {
            mover.MoveToRoutine([start], null, null).Forget("Flying");
            game.Run(0.3f);
            Assert.Equal(angle, Flying().Single().Transform.LocalAngles.Z, 15f);
            game.Run(2f);
        }

        // The same picture must be upright again when it flies without turning.
        mover.rotateTowardsTarget = false;
        mover.MoveTo();
        game.Run(0.3f);
        Assert.Equal(0f, Flying().Single().Transform.LocalAngles.Z);
    }

    [Fact]
    public void EndWhenThereIsNoPictureToFly()
    {
        game.ExpectsErrors = true;
        mover.poolManage.poolAbles.Clear();
        Fly(2);
        game.Run(1f);
        Assert.Equal(["all"], heard);
    }

    [Fact]
    public void ReuseItsPictures()
    {
        for (int i = 0; i < 3; i++)
        {
            Fly(2);
            game.Run(3f);
        }
        Assert.Equal(2, mover.SceneObject.GetAllBelow<Poolable>().Count);
    }

    public void Dispose() => game.Dispose();

    private void Fly(int count)
    {
        mover.amountVfxDup = count;
        mover.MoveTo();
    }

    private IEnumerable<Poolable> Flying() => game.Host.Scenes.FindAll<Poolable>();
}
