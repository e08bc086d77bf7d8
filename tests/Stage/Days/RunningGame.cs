using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The game from one start to its end, however that comes.</summary>
internal sealed class RunningGame : StartedGame
{
    /// <summary>The longest step that its motions and bodies take in one go.</summary>
    private const int FRAMES = 4;

    private readonly TroubledLine line;
    private Router? board;

    public RunningGame(StartedServer server, string dataFolder, DateTimeOffset start, TroubledLine line, int luck)
        : base(server.Address, server.Key, dataFolder, start, luck)
    {
        this.line = line;
        Config.WrapTransport = line.Wrap;
        FramesPerSecond = FRAMES;
        AsksInOrder = true;
    }

    /// <summary>The board is there, also after the game has begun anew by itself, and has told nothing yet.</summary>
    public event Action<Router>? OnBoardThere;

    public override void RunFrame()
    {
        base.RunFrame();

        // Else it would depend on threads in which frame the game has died.
        WaitForAnswers();
        if (line.IsGameDead)
            throw new GameKilledException();

        if (!board.Exists() && IsOnBoard)
            OnBoardThere?.Invoke(board = Find<Router>());
    }
}

/// <summary>Leads out of whatever the player was doing.</summary>
internal sealed class GameKilledException : Exception;
