using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Turn;

/// <summary>Thousands of turns by somebody who is careless, on a bad line.</summary>
public sealed class SoakShould
{
    private const int TURNS = 5000;
    private const string TURN_CALL = "/v2/rpc/ProcessTurn";

    /// <summary>How far a bridge is from the pillar's middle: each grade, too short and too long.</summary>
    private static readonly float[] AIMS = [0f, 0f, 0f, 0.1f, 0.35f, -0.6f, -1.5f, 1.3f];

    private readonly FaultyNetwork network = new();
    private readonly Random luck;
    private readonly int seed = Random.Shared.Next();

    public SoakShould() => luck = new Random(seed);

    [Fact]
    public void LeaveEqualBooksAndABoardThatCanBePlayed()
    {
        int turns = int.TryParse(Environment.GetEnvironmentVariable("SOAK_TURNS"), out int wanted) ? wanted : TURNS;
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = 5;
                player.Balances["ST"] = 1_000_000;
            },
            preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), wrapTransport: network.Wrap);
        game.ExpectsErrors = true;

        for (int turn = 1; turn <= turns; turn++)
        {
            bool hasGoodLine = ChangeLine();
            try
            {
                Play(game);
                if (hasGoodLine)
                    game.AssertEqualBooks();
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"Turn {turn} with seed {seed}: {string.Join("\n", game.Errors.TakeLast(3))}", failure);
            }
        }
    }

    /// <summary>True when all works, and so everything has to agree after the turn.</summary>
    private bool ChangeLine()
    {
        network.Answer = _ => null;
        network.LosesAnswer = _ => false;
        switch (luck.Next(40))
        {
            case 0:
                network.RefusedPath = TURN_CALL;
                return true;
            case 1:
                network.RefusedPath = "/v2/rpc/";
                return false;
            case 2:
                bool isLost = false;
                network.LosesAnswer = request => !isLost && (isLost = request.RequestUri!.AbsolutePath.StartsWith(TURN_CALL, StringComparison.Ordinal));
                return true;
            default:
                return true;
        }
    }

    private void Play(PlayedBoard game)
    {
        if (luck.Next(10) == 0)
            game.Click(game.Router.betButton);

        game.StartBuilding(AIMS[luck.Next(AIMS.Length)]);
        switch (luck.Next(30))
        {
            case 0:
                game.Leave(1f);
                break;
            case 1:
                game.Click(game.Router.buildButton);
                break;
            case 2:
                game.Click(game.Router.betButton);
                break;
        }

        game.RunToEndOfTurn();
    }
}
