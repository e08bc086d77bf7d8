namespace Kestrane.Ombrix;

/// <summary>A house's progress, and the partner who builds it with the player.</summary>
/// <param name="Name">The partner's name.</param>
/// <param name="Avatar">A picture's name or web address.</param>
/// <param name="Score">The score since the last milestone. The next one is <paramref name="Goal"/> away from it.</param>
/// <param name="HasNews">The partner has done something that the player hasn't seen.</param>
/// <param name="Prize">The prize of the next milestone.</param>
public sealed record AvatarProgressData(
    string Name, string? Avatar, int Score, int Goal, bool HasNews, bool IsCompleted, IReadOnlyDictionary<string, object?> Prize);
