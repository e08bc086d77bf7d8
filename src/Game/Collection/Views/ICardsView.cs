namespace Kestrane.Ombrix;

/// <summary>The cards of one set.</summary>
public interface ICardsView : INavigateable
{
    SceneEvent OnBackButtonClick { get; }

    /// <summary>With the id of a new card that the player has now seen.</summary>
    event Action<string>? OnNotNewCards;

    /// <summary>With the id of a card that was pressed.</summary>
    event Action<string>? OnCardSelected;

    Task Render(Dictionary<string, object?> setData, bool isPopup);
}
