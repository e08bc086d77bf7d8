namespace Kestrane.Tarnhold;

/// <summary>Shows what some things are paid with by watching. Without one they aren't offered.</summary>
public interface IAdsManager
{
    /// <summary>True when the player has seen it to its end.</summary>
    /// <param name="prizes">What it will bring, as JSON.</param>
    Task<bool> WatchAd(PrizeSource source, string itemId, string prizes);
}
