namespace Kestrane.Tarnhold;

/// <summary>The player's next step in the duel event.</summary>
public enum DuelStateType
{
    None,
    EventLocked,

    /// <summary>No duel has been fought yet.</summary>
    EventLaunch,
    Matchmaking,
    Active,

    /// <summary>The player hasn't seen the result yet. The same applies to <see cref="Lose"/>.</summary>
    Win,
    Lose,

    /// <summary>The streak can still be saved.</summary>
    Restore,

    /// <summary>The player has paid to save the streak.</summary>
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
