using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Turn;

public sealed class PathShould
{
    /// <summary>The path must also continue where the first pillars are used again, and around every corner.</summary>
    [Fact]
    public void GoOnForever()
    {
        using var game = new PlayedSampleBoard("Single Gold", "", "Something that no reel knows");
        for (int i = 0; i < 24; i++)
            game.BuildPerfect();

        Assert.Equal(Enumerable.Repeat(SuccessLevel.Perfect, 24), game.Turns.Levels);
        Assert.All(game.Turns.Reported, turn => Assert.InRange(turn.Coins, 4, 7));
        Assert.Equal(5, game.Host.Scenes.FindAll<PillarScript>().Count);
        Assert.InRange(game.Host.Scenes.FindAll<RoadObjectScript>().Count, 1, 5);
    }

    [Fact]
    public void GoOnWithoutOutcomes()
    {
        using var game = new PlayedSampleBoard { ExpectsErrors = true };
        game.Turns.IsBroken = true;
        for (int i = 0; i < 7; i++)
            game.BuildPerfect();

        Assert.Equal(Enumerable.Repeat(SuccessLevel.Perfect, 7), game.Turns.Levels);
        Assert.Equal(7, game.Errors.Count);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(30)]
    public void BeginAnewInEveryLevel(int level)
    {
        using var game = new PlayedSampleBoard();
        game.BuildPerfect();
        Task next = game.Board.SetLevel(level);
        game.RunUntil(() => next.IsCompleted);
        game.BuildPerfect();
        Assert.Equal([SuccessLevel.Perfect, SuccessLevel.Perfect], game.Turns.Levels);
    }
}
