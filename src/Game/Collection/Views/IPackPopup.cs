namespace Kestrane.Ombrix;

/// <summary>Opens a pack before the player's eyes.</summary>
public interface IPackPopup
{
    /// <param name="cardsData">Holds "card_list", the cards as they are after the pack.</param>
    Task Render(
        string packId, IReadOnlyDictionary<string, object?> cardsData, long blueStarsBalance, IReadOnlyList<Dictionary<string, object?>>? dynamicImages);
}
