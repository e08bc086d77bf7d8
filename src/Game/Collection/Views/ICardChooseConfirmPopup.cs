namespace Kestrane.Ombrix;

/// <summary>Asks about one card.</summary>
public interface ICardChooseConfirmPopup
{
    /// <param name="overrideCountCheck">The card is drawn as if the player had it.</param>
    void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck);
}
