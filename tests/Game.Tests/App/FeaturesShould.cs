using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

/// <summary>An event joins the game without a line of it in any file of the game.</summary>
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

    [Fact]
    public void SayAtTheFirstStartWhatNobodyHas()
    {
        var failure = Assert.ThrowsAny<Exception>(() => Open(typeof(Lost)));
        Assert.Contains("Unable to resolve service for type 'System.Collections.BitArray'", failure.ToString());
    }

    private static PlayedBoard Open(params Type[] types) => new(addFeatures: types);

    public sealed class Lost(System.Collections.BitArray unknown) : IFeature
    {
        public int Place => unknown.Count;
    }
}
