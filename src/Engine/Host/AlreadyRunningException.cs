namespace Kestrane.Engine;

/// <summary>Another game uses the same data folder. One of them would undo what the other writes.</summary>
public sealed class AlreadyRunningException(string dataFolder, Exception cause)
    : IOException($"The game is already running with the data in {dataFolder}.", cause);
