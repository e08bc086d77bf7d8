namespace Kestrane.Ombrix;

/// <param name="text">The character's name.</param>
/// <param name="isSelected">The player plays with it.</param>
/// <param name="wayToWin">How the player comes to it, as long as it is locked.</param>
/// <param name="characterLiveopViewModel">The challenge in which it can be won now.</param>
public sealed record SelectionPageCharacterViewModel(
    string id, string modelAssetName, string pageAssetName, IReadOnlyList<Dictionary<string, object?>> images, Picture? sprite,
    bool isLocked, string text, bool isSelected, CharacterLiveopViewModel? characterLiveopViewModel, string wayToWin = "")
{
    /// <summary>It is about to be won, and nobody knows yet who it is.</summary>
    public bool IsGuest => characterLiveopViewModel is { IsFinished: false };
}
