using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The duel that runs, or that has just ended.</summary>
public sealed class ActiveDuelData
{
    public ActiveDuelData(DuelDto dto)
    {
        Id = dto.id;
        MaxProgress = dto.task?.effort ?? 0;
        BotFinishAt = ReadOptional(dto.bot?.finish_time);
        BotProgressStates = ParseBotProgressStates(MaxProgress, BotFinishAt, dto.bot?.progress_states);
        Patch(dto);
    }

    public string? Id { get; }
    public long MaxProgress { get; }
    public DateTime EndTime { get; private set; }
    public DateTime? PlayerCompletedAt { get; private set; }
    public DateTime? BotFinishAt { get; }
    public DuelResultType DuelResult { get; private set; }
    public List<DuelBotProgressState> BotProgressStates { get; }

    /// <summary>The rival's way doesn't change.</summary>
    public void Patch(DuelDto dto)
    {
        EndTime = DuelUtils.ParseDateTime(dto.end_time);
        PlayerCompletedAt = ReadOptional(dto.player_completed_at);
        DuelResult = DuelUtils.ResolveResultType(dto.outcome);
    }

    /// <summary>When it was decided.</summary>
    public DateTime GetOutcomeTime() => DuelResult switch
    {
        DuelResultType.Win => PlayerCompletedAt ?? EndTime,
        DuelResultType.Lose => BotFinishAt ?? EndTime,
        _ => EndTime,
    };

    /// <summary>From percent to what the task counts. The finish is the last step, if it isn't among them.</summary>
    public static List<DuelBotProgressState> ParseBotProgressStates(
        long maxProgress, DateTime? botFinishAt, IReadOnlyList<DuelBotProgressStateDto>? states)
    {
        List<DuelBotProgressState> parsed = [.. (states ?? []).Select(state => new DuelBotProgressState(
            (long)(state.progress / 100f * maxProgress), state.pressure_point, DuelUtils.ParseDateTime(state.at_time)))];
        if (botFinishAt is { } finish && (parsed.Count == 0 || parsed[^1].CurrentProgress < maxProgress))
            parsed.Add(new(maxProgress, parsed.Count > 0 && parsed[^1].PresserPointReached, finish));
        return parsed;
    }

    private static DateTime? ReadOptional(string? text) => string.IsNullOrEmpty(text) ? null : DuelUtils.ParseDateTime(text);
}

/// <param name="PresserPointReached">It gets close.</param>
public sealed record DuelBotProgressState(long CurrentProgress, bool PresserPointReached, DateTime ActiveAt);
