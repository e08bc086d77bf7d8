using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

/// <summary>An event joins the game without a change to any of the game's files.</summary>
public sealed class FeaturesShould
{
    [Fact]
    public void JoinTheGameByThemselves()
    {
        MadeUpEvent made;
        using (PlayedBoard game = Open(typeof(MadeUpEvent), typeof(MadeUpEvent.Predicate)))
        {
            made = game.Managers.Features.Get<MadeUpEvent>();
            Sticker badge = game.Router.Find<Sticker>("madeUpBadge")!;
            game.Await(game.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { ["TS"] = 4 }));
            Assert.Equal((true, 7), (badge.SceneObject.IsActiveInScene, badge.counter!.Value));

            game.Build();
            made.Complete();
            game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "gameQuitPopup" }]);
        }

        Assert.Equal(["init", "load", "scene of level 1", "treasure", "end"], made.Heard);
    }

    /// <summary>The catalog has no entry for an outcome that is played, such as a raid: its type says which feature handles it.</summary>
    [Fact]
    public void PutPlayedOutcomesOnPillars()
    {
        using PlayedBoard game = Open(typeof(MadeUpEvent));
        game.Managers.Buckets.ReplaceNextItems([new("Attack", "Raid")]);
        game.Board.RenewTarget();
        long coins = game.Player.GetCoins();
        game.Build();

        Assert.Contains("raid Attack", game.Managers.Features.Get<MadeUpEvent>().Heard);
        Assert.Equal(coins, game.Player.GetCoins());
        Assert.Contains(game.Events, sent => sent["event"] == "step" && sent["result"] == "Attack" && sent["attack_user"] == "Otto");
        game.Build();
    }

    [Fact]
    public void NameAMissingServiceAtTheStart()
    {
        var failure = Assert.ThrowsAny<Exception>(() => Open(typeof(Lost)));
        Assert.Contains("Unable to resolve service for type 'System.Collections.BitArray'", failure.ToString());
    }

    private static PlayedBoard Open(params Type[] types) => new(addFeatures: types);

    public sealed class Lost(System.Collections.BitArray unknown) : IFeature
    {
        public IReadOnlyList<object> Parts => [unknown];
    }
}
