namespace Kestrane.Tarnhold;

/// <summary>Why auto-play has ended.</summary>
public enum AutoPlayOffSource
{
    None,
    TimerOff,
    PlayerClick,
    Interrupted
}
