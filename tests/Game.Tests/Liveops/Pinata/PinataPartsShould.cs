using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

public sealed class PinataPartsShould
{
    private static readonly PinataParts drawn = new(Colors: 5, Hairs: 3, Heads: 4, Tails: 2, IsRandom: true),
        following = drawn with { IsRandom = false };

    [Fact]
    public void FollowEachOther()
    {
        using var game = new HeadlessGame(typeof(PinataParts).Assembly);
        Assert.Equal(new PinataData("run0", 1, 1, 1, 1), Choose(game, following, 0));
        Assert.Equal(new PinataData("run4", 0, 2, 1, 1), Choose(game, following, 4));
    }

    /// <summary>A piñata keeps its look until it is broken. Each new one is drawn again, and the last one has colours of its own.</summary>
    [Fact]
    public void BeDrawnOnceForEach()
    {
        using var game = new HeadlessGame(typeof(PinataParts).Assembly);
        for (int i = 0; i < 40; i++)
        {
            PinataData look = Choose(game, drawn, i);
            Assert.Equal(look, Choose(game, drawn, i));
            Assert.InRange(look.pinataColorDataIndex, 0, 3);
        }

        Assert.Equal((4, 0, 0), Choose(game, drawn, 99) is var last ? (last.pinataColorDataIndex, last.headIndex, last.tailIndex) : default);
    }

    /// <summary>The stored look may come from a version with more parts, or the file may have been edited.</summary>
    [Theory]
    [InlineData("""{"id":"run0","pinataColorDataIndex":1,"hairIndex":7,"headIndex":0,"tailIndex":0}""")]
    [InlineData("{")]
    public void BeChosenAgainWhenTheStoredOnesDontExist(string kept)
    {
        using var game = new HeadlessGame(typeof(PinataParts).Assembly);
        game.Host.Preferences.SetText("PINATA_MESH_DATAPI", kept);
        Assert.Equal(new PinataData("run0", 1, 1, 1, 1), Choose(game, following, 0));
    }

    private static PinataData Choose(HeadlessGame game, PinataParts parts, int current) => parts.Choose(
        new HitState(current, Count: 100, Score: 0, Goal: 5, new Dictionary<string, object?>()) { Id = $"run{current}", Currency = "PI" },
        game.Host.Preferences, game.Host.Luck.For("pinata"));
}
