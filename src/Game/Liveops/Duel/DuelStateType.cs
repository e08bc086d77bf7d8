namespace Kestrane.Tarnhold;

/// <summary>What the player can do or see next in the duel event.</summary>
public enum DuelStateType
{
    None,
    EventLocked,

    /// <summary>No duel has been fought yet.</summary>
    EventLaunch,
    Matchmaking,
    Active,

    /// <summary>The player hasn't seen it yet, and so with the next.</summary>
    Win,
    Lose,

    /// <summary>The streak can still be saved.</summary>
    Restore,

    /// <summary>That is paid already.</summary>
    ApplyRestore,
    Rest,
    EventCompleted,
    EventFinished,
}

public enum DuelResultType
{
    None,
    Win,
    Lose,
    Timeout,
}
