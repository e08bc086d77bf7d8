using Kestrane.Engine;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Raids;

/// <summary>Many raids by a player who presses any button there is, on a connection that fails now and then.</summary>
public sealed class RaidSoakShould
{
    /// <summary>In seconds. Even after failures, the player must be back on the board by then.</summary>
    private const float LONGEST_RAID = 400f;
    private const string CALLS = "/v2/rpc/";

    private static readonly string[] calls =
        ["FindAttackMatch", "FindSpecificAttackMatch", "FindStealMatch", "CreateMatch", "RecreateMatch"];

    private readonly FaultyNetwork network = new();

    /// <summary>What happened in the last raids, for the test's failure message.</summary>
    private readonly Queue<string> story = [];
    private readonly Random luck;

    public RaidSoakShould() => luck = new Random(HeadlessGame.Seed);

    [Fact]
    public void AlwaysGiveTheBoardBackAndLeaveEqualBooks()
    {
        int raids = Length.Of(brief: 24, full: 1000);
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 2;
                player.Balances["ST"] = 4 * raids;
            },
            wrapTransport: network.Wrap, hasCable: true,
            content: new()
            {
                ["outcomes"] = """
                    {
                      "first": ["Attack"],
                      "usual": { "empty_collectable": 36, "sog": 4, "mog": 0, "pog": 0, "steps": 0, "shield": 0, "gems": 0 }
                    }
                    """,
                ["raids"] = """{ "pillars": { "Attack": 18, "Steal": 18 } }""",
                ["gae/tutorial"] = """
                    { "GaeBase": { "missions": [{ "goal": 60, "prize_bundle": { "virtual_currencies": { "CN": 50, "GM": 1 } } }] } }
                    """
            });
        game.ExpectsErrors = true;

        for (int raid = 1; raid <= raids; raid++)
        {
            try
            {
                if (!Play(game, luck.Next(3) > 0))
                    continue;

                // With the next turn, the server settles raids whose end wasn't reported.
                Play(game, isFaulty: false);
                game.AssertEqualBooks();
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException(
                    $"Raid {raid} with luck {HeadlessGame.Seed}:\n{string.Join("\n", story)}\n{string.Join("\n", game.Errors.TakeLast(3))}", failure);
            }
        }

        Assert.True(game.Managers.Features.Get<GAEEventManager>().Event!.GaeBase.Total > 0, "No raid has counted for the mission bar.");
    }

    /// <summary>Plays a turn and the raid that it leads to. Returns true when something went wrong.</summary>
    private bool Play(PlayedBoard game, bool isFaulty)
    {
        string fault = "";
        float until = isFaulty ? 8f * luck.NextSingle() : float.PositiveInfinity, played = 0f;
        game.CloseNews();
        if (game.Board.IsPaused)
        {
            game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
            game.Run(1f);
            game.CloseNews();
        }

        game.StartBuilding();

        // Prizes of the mission bar are paid after the turn.
        while (game.Board.IsTurnInProgress || game.Board.IsGrantingGaeInProgress)
        {
            float seconds = 0.1f + luck.NextSingle();
            game.Run(seconds);
            played += seconds;
            if (played > LONGEST_RAID)
                throw new TimeoutException($"The board doesn't come back. {Describe(game)}");

            if (played > until)
            {
                (until, fault) = (float.PositiveInfinity, Break(game));
                continue;
            }

            if (fault != "" && luck.Next(8) == 0)
                Mend(game);
            Press(game);
        }

        Mend(game);
        IEnumerable<string> raid = game.Events.Where(sent => sent["event"] is "attack_end" or "steal_end")
            .Select(sent => $"{sent["event"]} {sent.GetValueOrDefault("coins_reward")}{sent.GetValueOrDefault("steal_balance_bet")}");
        story.Enqueue($"{string.Join(", ", raid)} with {game.Player.GetCoins()} coins, on the server {game.ServerBank["CN"]}, {fault}");
        if (story.Count > 6)
            story.Dequeue();

        game.Events.Clear();
        return fault != "";
    }

    /// <summary>Describes the state in which the player is stuck.</summary>
    private static string Describe(PlayedBoard game)
    {
        IEnumerable<string> popups = game.Router.popUps.OpenPopups.Select(popup => popup.id);
        IEnumerable<string> buttons = game.Host.Scenes.FindAll<MiniGame>().SelectMany(Below).Select(button => button.SceneObject.Name);
        return $"Popups: {string.Join(", ", popups)}. Buttons of the raid: {string.Join(", ", buttons)}.";
    }

    private string Break(PlayedBoard game)
    {
        switch (luck.Next(4))
        {
            case 0:
                game.Cable!.Cut();
                return "a cut";
            case 1:
                game.Cable!.EndsSockets = true;
                game.Cable.Cut();
                return "no open line";
            case 2:
                int hits = 0;
                network.LosesAnswer = request =>
                    request.RequestUri!.AbsolutePath.StartsWith(CALLS, StringComparison.Ordinal) && Interlocked.Increment(ref hits) == 1;
                return "a lost answer";
            default:
                string refused = calls[luck.Next(calls.Length)];
                network.RefusedPath = CALLS + refused;
                return $"no {refused}";
        }
    }

    private void Mend(PlayedBoard game) => (game.Cable!.EndsSockets, network.LosesAnswer, network.RefusedPath) = (false, _ => false, null);

    /// <summary>Presses one of the buttons that can be pressed now, if there is any.</summary>
    private void Press(PlayedBoard game)
    {
        Button[] buttons = game.Router.popUps.OpenPopups is [.., { SceneObject.IsActive: true } popup]
            ? Below(popup)
            : [.. game.Host.Scenes.FindAll<MiniGame>().SelectMany(Below), .. game.Host.Scenes.FindAll<IslandAttack>().SelectMany(Below)];
        if (buttons.Length > 0)
            buttons[luck.Next(buttons.Length)].Click();
    }

    private static Button[] Below(Component view) =>
        [.. view.SceneObject.GetAllBelow<Button>().Where(button => button is { SceneObject.IsActiveInScene: true, IsInteractable: true })];
}
