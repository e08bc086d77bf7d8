namespace Kestrane.Ombrix;

/// <summary>Shows one card that the player has just got.</summary>
public interface ICollectionCardPopup
{
    Task Render(Dictionary<string, object?> cardData, List<Dictionary<string, object?>>? dynamicImages, long blueStarsBalance);
}
