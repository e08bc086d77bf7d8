using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What a booster does. A feature that names this is found by the name of its booster.</summary>
public interface IGameBooster
{
    /// <summary>One of <see cref="BoosterIds"/>.</summary>
    string BoosterName { get; }

    /// <summary>Off: the booster runs on, but there is nothing now that it could work on. Its popup says so.</summary>
    bool IsUseful => true;

    /// <summary>Pictures of what it works on, where they change.</summary>
    IEnumerable<Dictionary<string, object?>>? Images => null;

    /// <summary>The player asks what it does. Only from where the feature itself shows it: its stickers tell the same.</summary>
    event Action? OnOpenBoosterPopup { add { } remove { } }

    /// <summary>Its countdown has ended, likewise.</summary>
    event Action? OnBoosterTimerEnded { add { } remove { } }

    /// <summary>Again whenever something may have changed: it works already then, and has perhaps more time.</summary>
    void ActivateBooster(GameBoosterDataWrapper data);

    void DeactivateBooster();
}
