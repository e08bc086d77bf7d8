namespace Kestrane.Ombrix;

/// <summary>Shows one card that the player has just got.</summary>
public interface ICollectionCardPopup
{
    Task Render(IReadOnlyDictionary<string, object?> cardData, IReadOnlyList<Dictionary<string, object?>>? dynamicImages, long blueStarsBalance);
}
