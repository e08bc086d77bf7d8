namespace Kestrane.Ombrix;

/// <summary>Lets the player pick the card that a joker becomes.</summary>
public interface IJokerCardPopup
{
    /// <summary>With the id of the card that the player wants.</summary>
    SceneEvent<string> OnTake { get; }

    /// <summary>True: all sets; false: only the cards that are missing.</summary>
    event Action<bool>? OnNewCardToggle;
    bool ShowCardsInInventory { get; }

    IEnumerator<Wait> RenderRoutine(IReadOnlyList<Dictionary<string, object?>> setValues);

    /// <summary>The player has thought better of it.</summary>
    void EnableTakeButton();
}
