using Kestrane.Stage;

namespace Kestrane.Tests.Turn;

public sealed class TurnShould
{
    [Theory]
    [InlineData(0f, "3")]
    [InlineData(0.35f, "2")]
    [InlineData(-0.6f, "1")]
    [InlineData(-1.5f, "0")]
    [InlineData(1.3f, "0")]
    public void CostAndPayTheSameOnBothSides(float excess, string score)
    {
        using var game = new PlayedBoard();
        long coins = game.Player.GetCoins(), steps = game.Player.GetSteps();

        game.Build(excess);

        IReadOnlyDictionary<string, string> step = game.Events.Last(sent => sent["event"] == "step");
        Assert.Equal(score, step["score"]);
        Assert.Equal(steps - 1, game.Player.GetSteps());
        Assert.Equal(long.Parse(step["step_CN"]) + long.Parse(step.GetValueOrDefault("reward_CN", "0")), game.Player.GetCoins() - coins);
        game.AssertEqualBooks();
    }
}
