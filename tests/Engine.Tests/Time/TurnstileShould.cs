namespace Kestrane.Engine.Tests;

public class TurnstileShould : HeadlessTest
{
    [Fact]
    public void LetTheNextCallerInAFrameAfterTheLastHasLeft()
    {
        var turnstile = new Turnstile();
        using CancellationTokenSource impatience = new(), patience = new();
        List<string> happened = [];
        Work("first", default).Forget("Working");
        Work("impatient", impatience.Token).Forget("Working");
        Work("second", patience.Token).Forget("Working");
        Work("third", patience.Token).Forget("Working");
        impatience.Cancel();
        Assert.Equal(["first"], happened);

        for (int i = 0; i < 4; i++)
        {
            turnstile.Leave();
            happened.Add("left");
            Game.RunFrame();
        }

        Work("late", default).Forget("Working");
        Assert.Equal(["first", "left", "second", "left", "third", "left", "left", "late"], happened);

        async Task Work(string name, CancellationToken cancellation)
        {
            await turnstile.Enter(cancellation);
            happened.Add(name);
        }
    }
}
