using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Turn;

/// <summary>Many turns by a careless player on a bad connection.</summary>
public sealed class SoakShould
{
    private const string CALLS = "/v2/rpc/";
    private const string TURN_CALL = CALLS + "ProcessTurn";

    /// <summary>Long enough for all energy to regenerate, and too short for the game to restart.</summary>
    private const float REST_SECONDS = 6000f;

    /// <summary>The distance from a bridge's end to the pillar's middle: each grade, too short and too long.</summary>
    private static readonly float[] aims = [0f, 0f, 0f, 0.16f, 0.35f, -0.6f, -1.5f, 1.3f];

    private readonly FaultyNetwork network = new();
    private readonly Random luck;

    public SoakShould() => luck = new Random(HeadlessGame.Seed);

    [Fact]
    public void LeaveEqualBooksAndABoardThatCanBePlayed()
    {
        int turns = Length.Of(brief: 200, full: 1500);
        using var game = new PlayedBoard(
            player => player.Level = 5, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1),
            wrapTransport: network.Wrap, changeContent: AddUnknownOutcomes);

        for (int turn = 1; turn <= turns; turn++)
        {
            try
            {
                game.CloseNews();
                Rest(game);
                if (luck.Next(10) == 0)
                {
                    WaitFor(game, game.Router.betButton);
                    game.Click(game.Router.betButton);
                }

                Rest(game);
                bool hasGoodLine = ChangeLine();
                Play(game);
                if (hasGoodLine)
                    game.AssertEqualBooks();
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException(
                    $"Turn {turn} with luck {HeadlessGame.Seed}: {string.Join("\n", game.Errors.TakeLast(3))}", failure);
            }
        }
    }

    /// <summary>Adds treasures that this version of the game doesn't know.</summary>
    private static string AddUnknownOutcomes(string file, string text) => file switch
    {
        "catalog.json" => text.Replace(
            "{ \"id\": \"sog\",", "{ \"id\": \"card\", \"name\": \"Card\", \"class\": \"CardBundle_seasonal\" }, { \"id\": \"sog\","),
        "outcomes.json" => text.Replace("\"usual\": {", "\"usual\": { \"card\": 2,"),
        _ => text
    };

    private static bool HasEnergy(PlayedBoard game) => game.Player.GetSteps() >= game.Models.Game.bet.value;

    /// <summary>After a failed call the game may still be reloading the server's state, below a loader.</summary>
    private static void WaitFor(PlayedBoard game, Component button) => game.RunUntil(() => HeadlessGame.CanClick(button), 15f);

    private void Rest(PlayedBoard game)
    {
        if (HasEnergy(game))
            return;

        network.Answer = _ => null;
        game.Run(0.5f);
        if (FindPopup(game) == null && !HasEnergy(game))
            game.Click(game.Router.buildButton);

        // If energy comes back at this moment, the popup closes by itself.
        game.RunUntil(() => HasEnergy(game) || FindPopup(game) is { SceneObject.IsActive: true });
        game.Run(0.5f);
        if (HasEnergy(game))
            return;

        game.Click((FindPopup(game)!.actionButton ?? FindPopup(game)!.close)!);
        game.Run(0.5f);
        if (game.Player.GetSteps() > 0)
            return;

        game.Leave(REST_SECONDS);
        game.RunUntil(() => game.Player.GetSteps() > 0);
        game.Run(1f);
    }

    private static PopUp? FindPopup(PlayedBoard game) =>
        game.Router.popUps.OpenPopups.FirstOrDefault(popup => popup is OutOfEnergyPopup or KeepPlayingOffer);

    /// <summary>Breaks or repairs the connection. Returns true if game and server have to agree after the turn.</summary>
    private bool ChangeLine()
    {
        int hits = 0;
        bool HitsOnce(HttpRequestMessage request) =>
            request.RequestUri!.AbsolutePath == TURN_CALL && Interlocked.Increment(ref hits) == 1;

        int fault = luck.Next(50);
        network.RefusedPath = fault switch
        {
            0 => TURN_CALL,
            1 => CALLS,
            _ => null
        };
        network.LosesAnswer = request => fault == 2 && HitsOnce(request);
        network.GarblesAnswer = request => fault == 3 && HitsOnce(request);
        return fault != 1;
    }

    private void Play(PlayedBoard game)
    {
        WaitFor(game, game.Router.buildButton);
        if (!HasEnergy(game))
            return;

        game.StartBuilding(aims[luck.Next(aims.Length)]);
        switch (luck.Next(30))
        {
            case 0:
                game.Leave(1f);
                break;
            case 1:
                game.Click(game.Router.buildButton);
                break;
            case 2:
                game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
                game.Run(1f);
                game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
                game.Run(1f);
                break;
        }

        game.RunToEndOfTurn();
    }
}
