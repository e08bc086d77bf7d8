namespace Kestrane.Ombrix;

/// <summary>Tells a little of a card beside the place where it was pressed.</summary>
public interface ICardPopup
{
    Task Render(Dictionary<string, object?> cardData);
    Task MoveAvatar(Transform place);
}
