namespace Kestrane.Ombrix;

/// <summary>Tells a little of a card beside the place where it was pressed.</summary>
public interface ICardPopup
{
    Task Render(IReadOnlyDictionary<string, object?> cardData);
    Task MoveAvatar(Transform place);
}
