using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The effect of a booster. A feature that implements this is found by the booster's name.</summary>
public interface IGameBooster
{
    /// <summary>A name from <see cref="BoosterIds"/>.</summary>
    string BoosterName { get; }

    /// <summary>False when the booster has nothing to work on at the moment. Its time runs on, and its popup says so.</summary>
    bool IsUseful => true;

    /// <summary>Pictures of the things that the booster works on, if they change.</summary>
    IEnumerable<Dictionary<string, object?>>? Images => null;

    /// <summary>Raised when the player opens the booster's popup from the feature's own view. The stickers on the board need no event.</summary>
    event Action? OnOpenBoosterPopup { add { } remove { } }

    /// <summary>Raised when the countdown in the feature's own view has ended.</summary>
    event Action? OnBoosterTimerEnded { add { } remove { } }

    /// <summary>
    /// Activates the booster, or updates it. This is called again after every change, for example when the booster's time is extended.
    /// </summary>
    void ActivateBooster(GameBoosterDataWrapper data);

    void DeactivateBooster();
}
