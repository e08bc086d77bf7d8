namespace Kestrane.Tolvik;

/// <summary>What the player's Facebook profile says, as far as they have released it.</summary>
public readonly record struct FBUserDetails(string? firstName, string? lastName, string? email);
