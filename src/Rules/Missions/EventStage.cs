namespace Kestrane.Tolvik;

/// <summary>How far a day's missions have come: the extra ones follow when all regular ones are claimed.</summary>
public enum EventStage
{
    REGULAR,
    EXTRA,
    COMPLETED
}
