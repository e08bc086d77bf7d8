/*
 * Defines the typed events that report when a name's events start being dropped and when they are
 * sent again. The constructors fill in all the fields declared here, which can't be changed
 * afterwards.
 */
#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Events.Processing;

public static class CircuitEventConst
{
    public const string CircuitOpen = "event_type_circuit_open";
    public const string CircuitClose = "event_type_circuit_closed";
}

/// <summary>Reports that the events of a name are dropped from now on.</summary>
public sealed class CircuitOpen : TypedEventBase
{
    public readonly string eventType = CircuitEventConst.CircuitOpen;
    public readonly string shortCircuitedEvent;
    public readonly double avgEventCountPerSec;

    public CircuitOpen(string eventKey, double currentRate)
    {
        // Field initialisers run before the constructor body, so eventType already holds the
        // constant and both fields carry the same value.
        event_type = eventType;
        shortCircuitedEvent = eventKey;
        avgEventCountPerSec = currentRate;
    }
}

/// <summary>Reports that the events of a name are sent again.</summary>
public sealed class CircuitClose : TypedEventBase
{
    public readonly string eventType = CircuitEventConst.CircuitClose;
    public readonly string shortCircuitedEvent;
    public readonly double avgEventCountPerSec;
    public readonly double circuitOpenDurationMs;

    public CircuitClose(string eventKey, double currentRate, double duration)
    {
        event_type = eventType;
        shortCircuitedEvent = eventKey;
        avgEventCountPerSec = currentRate;
        // Stored as given, so a caller that has a TimeSpan must convert it first: 1.5 seconds is
        // passed as 1500.
        circuitOpenDurationMs = duration;
    }
}
