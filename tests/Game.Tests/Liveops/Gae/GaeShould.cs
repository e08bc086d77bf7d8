using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Liveops;

public sealed class GaeShould
{
    [Fact]
    public void BringPointsForTreasures()
    {
        using var game = new PlayedBoard(player => player.Level = 10, at: "2026-01-06T12:30:00Z", content: new()
        {
            ["outcomes"] = """{ "first": ["gae_collectable_large", "gae_collectable_small"] }"""
        });
        GAEEventManager gae = game.Managers.Features.Get<GAEEventManager>();
        Assert.Equal(0, gae.Event!.GaeBase.Total);
        game.Build();
        Assert.Equal(20, gae.Event!.GaeBase.Total);
        game.AssertEqualBooks();
    }
}
