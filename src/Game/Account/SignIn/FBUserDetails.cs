namespace Kestrane.Tolvik;

/// <summary>The player's Facebook profile. Details that the player doesn't share are null.</summary>
public readonly record struct FBUserDetails(string? firstName, string? lastName, string? email);
