using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A player's progress with the present album, besides the cards.</summary>
/// <param name="BegunAnew">The number of times that the player has started the album again.</param>
/// <param name="IsChaseApplied">Whether a completed chase has raised the prize for the whole album since the album was last started.</param>
/// <param name="WonChase">
/// What completed chases will add to the next prize that isn't raised yet, also when they are over before the album is full.
/// </param>
internal sealed record AlbumProgress(int BegunAnew = 0, bool IsChaseApplied = false, ChaseRaise? WonChase = null);
