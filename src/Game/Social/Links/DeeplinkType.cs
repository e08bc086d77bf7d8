namespace Kestrane.Tarnhold;

/// <summary>The types of links. The names are part of the links.</summary>
public enum DeeplinkType
{
    reward,
    invite,
    widget
}
