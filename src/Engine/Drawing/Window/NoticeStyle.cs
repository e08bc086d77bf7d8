namespace Kestrane.Engine;

/// <summary>How a <see cref="Notice"/> looks. Pictures are named as in the game's "drawings".</summary>
/// <param name="Sea">The colour around the panel.</param>
public sealed record NoticeStyle(Color Sea, string Panel, TextStyle Text, ButtonStyle Button, string ButtonText);
