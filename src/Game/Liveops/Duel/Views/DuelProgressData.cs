namespace Kestrane.Ombrix;

/// <param name="PresserPointReached">The rival is about to finish.</param>
public sealed record DuelProgressData(
    long TargetProgress, long PlayerProgress, long BotProgress, bool PresserPointReached, string MissionDescription);
