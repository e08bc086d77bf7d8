namespace Kestrane.Tarnhold;

/// <summary>A manager that now and then leads the player away from the board. What there is to tell waits until she is back.</summary>
public interface IHoldsNews
{
    bool HoldsNews { get; }
}
