namespace Kestrane.Server;

/// <summary>How a player stands with the present album, besides her cards.</summary>
/// <param name="BegunAnew">How often she has put a full album away.</param>
/// <param name="IsChaseApplied">A completed chase has raised the prize for the whole album, since she has begun it.</param>
internal sealed record AlbumProgress(int BegunAnew = 0, bool IsChaseApplied = false);
