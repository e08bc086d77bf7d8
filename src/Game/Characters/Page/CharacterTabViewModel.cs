namespace Kestrane.Ombrix;

/// <param name="isSelected">The player plays with this character.</param>
/// <param name="isGuest">The character can be won now.</param>
/// <param name="wayToWin">How the player can get the character while it is locked.</param>
public sealed record CharacterTabViewModel(
    string id, bool isLocked, Picture? sprite, string text, bool isSelected, bool isGuest, string wayToWin = "");
