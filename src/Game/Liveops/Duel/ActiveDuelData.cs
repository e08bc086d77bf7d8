using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The running duel, or the last one.</summary>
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

    /// <summary>Takes over the changeable values. The rival's progress is fixed from the start.</summary>
    public void Patch(DuelDto dto)
    {
        EndTime = DuelUtils.ParseDateTime(dto.end_time);
        PlayerCompletedAt = ReadOptional(dto.player_completed_at);
        DuelResult = DuelUtils.ResolveResultType(dto.outcome);
    }

    public DateTime GetOutcomeTime() => DuelResult switch
    {
        DuelResultType.Win => PlayerCompletedAt ?? EndTime,
        DuelResultType.Lose => BotFinishAt ?? EndTime,
        _ => EndTime,
    };

    /// <summary>Converts the rival's progress from percent to the task's unit. The finish is added as the last state, if it is missing.</summary>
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

/// <param name="PresserPointReached">The rival is about to finish.</param>
public sealed record DuelBotProgressState(long CurrentProgress, bool PresserPointReached, DateTime ActiveAt);
