namespace Kestrane.Tarnhold;

/// <summary>A manager that can lead the player away from the board. Notifications wait until the player is back.</summary>
public interface IHoldsNews
{
    bool HoldsNews { get; }
}
