namespace Kestrane.Tolvik;

public sealed class DuelStateResponse
{
    public string? event_id { get; set; }

    /// <summary>A value of <see cref="DuelStatus"/>.</summary>
    public string? status { get; set; }

    /// <summary>A value of <see cref="DuelNextAction"/>, if no duel runs.</summary>
    public string? next_action { get; set; }
    public int wins { get; set; }
    public int duels_played { get; set; }

    /// <summary>The running duel, or the last one.</summary>
    public DuelDto? duel { get; set; }
    public DuelParticipantDto? next_opponent { get; set; }
    public DuelTaskMission? next_task { get; set; }
}

/// <summary>A duel as the game reads it. Times are in the server's date format; empty if they aren't known yet.</summary>
public sealed class DuelDto
{
    public string? id { get; set; }
    public string? step_id { get; set; }
    public DuelTaskMission? task { get; set; }
    public long player_progress { get; set; }
    public string? end_time { get; set; }
    public string? player_completed_at { get; set; }
    public DuelBotDto? bot { get; set; }

    /// <summary>A value of <see cref="DuelOutcome"/>; empty while the duel runs.</summary>
    public string? outcome { get; set; }

    /// <summary>Whether the player has seen the result.</summary>
    public bool acknowledged { get; set; }
}

/// <summary>The rival. Their progress is determined at the start of the duel.</summary>
public sealed class DuelBotDto
{
    public DuelParticipantDto? opponent { get; set; }
    public string? finish_time { get; set; }
    public List<DuelBotProgressStateDto>? progress_states { get; set; }
}

public sealed class DuelBotProgressStateDto
{
    public string? at_time { get; set; }

    /// <summary>The rival's progress in percent of the task.</summary>
    public int progress { get; set; }

    /// <summary>Whether the duel becomes close at this progress.</summary>
    public bool pressure_point { get; set; }
}

public sealed class DuelParticipantDto
{
    public string? id { get; set; }
    public string? display_name { get; set; }
    public string? avatar_url { get; set; }
}
