namespace Kestrane.Tolvik;

/// <summary>The stages of a day's missions. The extra missions start when all regular ones are claimed.</summary>
public enum EventStage
{
    REGULAR,
    EXTRA,
    COMPLETED
}
