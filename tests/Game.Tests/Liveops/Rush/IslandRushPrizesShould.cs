using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops.Rush;

public sealed class IslandRushPrizesShould
{
    /// <summary>
    /// The game ended before the player had taken what an island has brought. It comes with the first bridge, as it was paid, also when the time of
    /// the rush is up. As long as it runs, the animal goes on first, where the content wants to see it.
    /// </summary>
    [Theory]
    [InlineData("2026-02-05T07:00:00Z", "islandRushV2", "islandRushRewardsV2")]
    [InlineData("2026-02-25T07:00:00Z", "islandRushRewardsV2")]
    public void WaitForThePlayer(string next, params string[] popups)
    {
        using var game = new PlayedBoard(player => player.Level = 5, at: "2026-02-04T19:00:00Z", events: [], content: new()
        {
            ["title-data"] = """
                { "json": { "unlock_config": { "unlockBarIsActive": false },
                  "popup_moments": { "island_rush_step": { "triggers": [{ "id": "TurnEnded" }], "rest_hours": 0 } } } }
                """
        });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 6;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(5));
        });
        game.ComeBackAt(next);
        game.AnswerNews();
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.Build();
        game.AnswerNews();
        game.Run(1f);

        Assert.Equal(popups, seen.Where(id => id.StartsWith("islandRush", StringComparison.Ordinal)));
        game.AssertEqualBooks();

        game.Build();
        game.AnswerNews();
        Assert.Equal(popups.Length, seen.Count(id => id.StartsWith("islandRush", StringComparison.Ordinal)));
    }
}
