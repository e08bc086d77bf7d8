namespace Kestrane.Tarnhold;

/// <summary>Shows what some things are paid with by watching. Without one they aren't offered.</summary>
public interface IAdsManager
{
    /// <summary>On buttons for it, while there is nothing to watch.</summary>
    const string NOTHING_YET = "No post yet";

    /// <summary>There is something to watch now.</summary>
    bool HasAd => true;

    /// <summary>That has changed.</summary>
    event Action? OnHasAdChanged
    {
        add { }
        remove { }
    }

    /// <summary>True when the player has seen it to its end.</summary>
    /// <param name="prizes">What it will bring, as JSON.</param>
    Task<bool> WatchAd(PrizeSource source, string itemId, string prizes);

    /// <summary>Whether an offer may come now. Some do only while what there is to watch is worth so much.</summary>
    bool AllowsPromotion(string promotionId) => true;
}
