namespace Kestrane.Ombrix;

/// <summary>Opens a pack before the player's eyes.</summary>
public interface IPackPopup
{
    /// <param name="cardsData">Holds "card_list", the cards as they are after the pack.</param>
    Task Render(
        string packId, Dictionary<string, object?> cardsData, long blueStarsBalance, List<Dictionary<string, object?>>? dynamicImages);
}
