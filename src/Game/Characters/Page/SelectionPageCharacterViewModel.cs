namespace Kestrane.Ombrix;

/// <param name="text">The character's name.</param>
/// <param name="isSelected">The player plays with this character.</param>
/// <param name="wayToWin">How the player can get the character while it is locked.</param>
/// <param name="characterLiveopViewModel">The challenge in which the character can be won now.</param>
public sealed record SelectionPageCharacterViewModel(
    string id, string modelAssetName, string pageAssetName, IReadOnlyList<Dictionary<string, object?>> images, Picture? sprite,
    bool isLocked, string text, bool isSelected, CharacterLiveopViewModel? characterLiveopViewModel, string wayToWin = "")
{
    /// <summary>The character can be won now, and its name is still a secret.</summary>
    public bool IsGuest => characterLiveopViewModel is { IsFinished: false };
}
