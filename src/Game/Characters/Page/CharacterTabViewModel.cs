namespace Kestrane.Ombrix;

/// <param name="isSelected">The player plays with it.</param>
/// <param name="isGuest">It can be won now.</param>
/// <param name="wayToWin">For who is locked.</param>
public sealed record CharacterTabViewModel(string id, bool isLocked, Picture? sprite, string text, bool isSelected, bool isGuest, string wayToWin = "");
