namespace Kestrane.Tolvik;

/// <summary>The stages of a day's missions: the extra ones follow when all regular ones are claimed.</summary>
public enum EventStage
{
    REGULAR,
    EXTRA,
    COMPLETED
}
