using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The game from its start until it is closed or killed.</summary>
internal sealed class RunningGame : StartedGame
{
    /// <summary>The frame rate of the simulation. Animations and physics don't work with longer frames.</summary>
    private const int FRAMES = 4;

    private readonly TroubledLine line;
    private Router? board;

    public RunningGame(StartedServer server, string dataFolder, DateTimeOffset start, TroubledLine line, int luck)
        : base(server.Address, server.Key, dataFolder, start, luck)
    {
        this.line = line;
        ErrorsOutside = server.TakeErrors;
        Config.WrapTransport = line.Wrap;
        FramesPerSecond = FRAMES;
        AsksInOrder = true;
    }

    /// <summary>Raised when the board has loaded, also after the game has restarted by itself, and before any other event of the board.</summary>
    public event Action<Router>? OnBoardThere;

    public override void RunFrame()
    {
        base.RunFrame();

        // Without waiting, it would depend on threads in which frame the game is killed.
        WaitForAnswers();
        if (line.IsGameDead)
            throw new GameKilledException();

        if (!board.Exists() && IsOnBoard)
            OnBoardThere?.Invoke(board = Find<Router>());
    }
}

/// <summary>Ends the player's present action, because the game was killed.</summary>
internal sealed class GameKilledException : Exception;
