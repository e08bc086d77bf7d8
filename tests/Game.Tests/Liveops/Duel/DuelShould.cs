using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>Duels are fought for two days from the season's fourth day on, by players from level 9 on.</summary>
public sealed class DuelShould
{
    private const string SECOND_DAY = "2026-01-09T12:30:00Z";

    /// <summary>Two bridges are enough for a win.</summary>
    private static readonly string shortTasks = $$"""
        { "config": { "target_wins": 2, "steps": [{{string.Join(',', Enumerable.Range(1, 5).Select(i => $$"""
            { "id": "step_{{i}}", "order": {{i}}, "task_pool": [{ "id": "t", "mission_type": "BET", "effort": 2, "description": "Build {0}",
              "prize_bundle": { "virtual_currencies": { "GM": 3 } }, "backup_prize_bundle": { "virtual_currencies": { "GM": 3 } } }] }
            """))}}] } }
        """;

    [Fact]
    public void LeadFromTheFirstDuelOverBothGrandPrizesToTheEnd()
    {
        using PlayedBoard game = Open();
        DuelEventsManager duels = Find(game);
        long gems = game.Player.GetGems();
        for (int phase = 1; phase <= 2; phase++)
        {
            for (int win = 1; win <= 2; win++)
            {
                RunTo(game, DuelStateType.Active);
                Assert.Equal(phase, duels.Event!.ChainIndex);
                game.Build();
                game.Build();
                RunTo(game, DuelStateType.Win);
            }
        }

        game.RunUntil(() => Answer(game) && !game.Router.Find<DuelBadge>("duelBadge")!.SceneObject.IsActive && !game.Managers.UiEvents.IsBlocked, 120f);
        Assert.True(game.Player.GetGems() >= gems + 4 * 3 + 5);
        game.AssertEqualBooks();
        Assert.Equal((4, 2), (Count(game, "duel_reward_collected"), Count(game, "grand_prize_reward_collected")));

        game.ComeBackAt("2026-01-09T20:00:00Z");
        game.Run(5f);
        Assert.False(Find(game).IsEventActive);
        game.AssertEqualBooks();
    }

    private static PlayedBoard Open(string at = SECOND_DAY, Dictionary<string, string>? content = null) => new(
        player => (player.Level, player.Balances["GM"]) = (9, 100), at: at, content: new(content ?? []) { ["duels"] = content?.GetValueOrDefault("duels") ?? shortTasks });

    private static DuelEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<DuelEventsManager>();

    private static void RunTo(PlayedBoard game, DuelStateType state) => game.RunUntil(
        () => Answer(game) && Find(game).View?.StateType == state && (state != DuelStateType.Active || !game.Managers.UiEvents.IsBlocked), 120f);

    /// <summary>Presses whatever wants to be pressed, and goes on with duels.</summary>
    private static bool Answer(PlayedBoard game)
    {
        var panel = game.Router.Find<DuelBadgePanel>("duelPanel")!;
        Button? next = game.Router.popUps.OpenPopups.FirstOrDefault(popup => popup is not DuelForceCeremonyPopup && popup.SceneObject.IsActiveInScene) is { } popup
            ? popup.SceneObject.GetAllBelow<Button>().LastOrDefault(button => button.SceneObject.IsActiveInScene)
            : new[] { panel.restDeclineButton, panel.continueButton, panel.restoreDeclineButton }.FirstOrDefault(button => button.SceneObject.IsActiveInScene);
        if (next == null)
            return true;

        game.Run(0.5f);
        if (next.SceneObject.IsActiveInScene && HeadlessGame.CanClick(next))
            game.Click(next);
        return false;
    }

    private static int Count(PlayedBoard game, string report) => game.Events.Count(sent => sent["event"] == report);
}
