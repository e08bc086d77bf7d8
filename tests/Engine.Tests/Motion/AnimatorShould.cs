namespace Kestrane.Engine.Tests;

public class AnimatorShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(AnimatorShould).Assembly);
    private readonly Animator animator;
    private readonly List<string> events = [];
    private float pose;

    public AnimatorShould()
    {
        animator = game.Host.Scenes.Active.Add<Animator>("view");
        animator.State("Idle", 1f).Loop().Track(value => pose = value).At(0f, () => events.Add("idle"));
        animator.State("Hit", 0.5f).Track(value => pose = 10f + value).At(0.25f, () => events.Add("hit")).Then("Rest");
        animator.State("Rest", 0.1f).Track(value => pose = 20f + value).At(0.1f, () => events.Add("rest"));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void PlayItsFirstStateAndCallEachEventOncePerRound()
    {
        game.Run(0.5f);
        Assert.Equal(0.5f, pose, 0.001f);

        game.Run(2f);
        Assert.Equal(["idle", "idle", "idle"], events);
    }

    [Fact]
    public void GoFromStateToStateAndKeepTheLastPose()
    {
        animator.Play("Hit");
        game.Run(0.5f);
        Assert.Equal(["hit"], events);

        game.Run(5f);
        Assert.Equal(["hit", "rest"], events);
        Assert.Equal(21f, pose);
    }

    [Fact]
    public void StartInTheMiddleWithoutEarlierEvents()
    {
        animator.Play("Hit", from: 0.8f);
        Assert.Equal(10.8f, pose, 0.001f);

        game.Run(0.5f);
        Assert.Equal(["rest"], events);
    }

    [Fact]
    public void HoldThePoseAtSpeedZero()
    {
        game.Run(0.25f);
        animator.Speed = 0f;
        game.Run(3f);
        Assert.Equal(0.25f, pose, 0.001f);

        animator.Speed = 2f;
        game.Run(0.25f);
        Assert.Equal(0.75f, pose, 0.001f);
    }

    [Theory]
    [InlineData(false, "idle")]
    [InlineData(true, "hit")]
    public void StartOverWhenShownAgain(bool isPlayedMeanwhile, string expected)
    {
        animator.Play("Rest");
        game.Run(1f);
        animator.Hide();
        events.Clear();
        if (isPlayedMeanwhile)
            animator.Play("Hit");

        game.Run(1f);
        Assert.Empty(events);

        animator.Show();
        game.Run(0.3f);
        Assert.Equal([expected], events);
    }

    [Fact]
    public void LetAnEventPlayAnotherStateOrHideTheView()
    {
        animator.State("Jump", 1f).At(0f, () => animator.Play("Rest")).At(0f, () => events.Add("never"));
        animator.State("Leave", 0.2f).At(0.2f, animator.Hide).Then("Hit");
        animator.Play("Jump");
        game.Run(0.2f);
        Assert.Equal(["rest"], events);

        animator.Play("Leave");
        game.Run(2f);
        Assert.Equal(["rest"], events);
        Assert.False(animator.SceneObject.IsActive);
    }

    [Fact]
    public void MoveThereAndBackWithAFlag()
    {
        float lamp = -1f;
        animator.Flag("Lit", 0.5f, value => lamp = value, Curve.Linear);
        animator.Hide();
        animator.Show();
        Assert.Equal(0f, lamp);

        animator.SetFlag("Lit", true);
        game.Run(0.25f);
        Assert.Equal(0.5f, lamp, 0.001f);

        animator.SetFlag("Lit", false);
        game.Run(1f);
        Assert.Equal(0f, lamp);

        animator.Hide();
        animator.SetFlag("Lit", true);
        animator.Show();
        Assert.Equal(1f, lamp);
    }

    [Fact]
    public void ReportUnknownStatesAndFlags()
    {
        game.ExpectsErrors = true;
        animator.Play("Fly");
        Assert.Contains("\"Fly\"", Assert.Single(game.Errors));
    }
}
