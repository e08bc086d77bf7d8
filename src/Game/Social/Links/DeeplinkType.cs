namespace Kestrane.Tarnhold;

/// <summary>What a link brings. The names are those in the links.</summary>
public enum DeeplinkType
{
    reward,
    invite,
    widget
}
