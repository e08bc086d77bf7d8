namespace Kestrane.Ombrix;

/// <param name="DefaultAvatar">Replaces pictures that can't be loaded.</param>
/// <param name="AvatarSource">The picture that is selected at first.</param>
/// <param name="AvatarSources">All pictures, from left to right.</param>
/// <param name="PlayIntroAnimation">All pictures pass by before the selected one stops in the middle.</param>
/// <param name="Prices">The price by currency code, if the choice isn't free.</param>
public sealed record AvatarSelectionViewModel(
    string Name, Picture? DefaultAvatar, string AvatarSource, IReadOnlyList<string> AvatarSources, bool IsFree,
    bool PlayIntroAnimation, IReadOnlyDictionary<string, long> Prices);
