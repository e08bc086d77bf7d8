namespace Kestrane.Ombrix;

/// <summary>How far a house is, and who builds it with the player.</summary>
/// <param name="Avatar">A picture's name or web address.</param>
/// <param name="Score">On the stretch to the next milestone, which is <paramref name="Goal"/> long.</param>
/// <param name="HasNews">The partner has done something that the player hasn't seen.</param>
public sealed record AvatarProgressData(string? Avatar, int Score, int Goal, bool HasNews, bool IsCompleted);
