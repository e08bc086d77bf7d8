namespace Kestrane.Ombrix;

/// <summary>The cards of one set.</summary>
public interface ICardsView : INavigateable
{
    /// <summary>With the id of a new card that the player has now seen, and of one that was pressed.</summary>
    event Action<string>? OnNotNewCards, OnCardSelected;

    /// <summary>The player leaves the set.</summary>
    SceneEvent OnBack { get; }

    Task Render(IReadOnlyDictionary<string, object?> setData, bool isPopup);
}
