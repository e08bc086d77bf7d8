namespace Kestrane.Ombrix;

/// <param name="DefaultAvatar">In place of pictures that can't be had.</param>
/// <param name="AvatarSource">The one that is seen first.</param>
/// <param name="AvatarSources">All, from left to right.</param>
/// <param name="PlayIntroAnimation">All pass by before the first one stands still.</param>
/// <param name="Prices">What it costs if it isn't free, by currency code.</param>
public sealed record AvatarSelectionViewModel(
    string Name, Picture? DefaultAvatar, string AvatarSource, IReadOnlyList<string> AvatarSources, bool IsFree,
    bool PlayIntroAnimation, IReadOnlyDictionary<string, long> Prices);
