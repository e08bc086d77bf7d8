namespace Kestrane.Server;

/// <summary>Somebody who has come by a player's link, kept with the one who sent it.</summary>
/// <param name="Told">The state that the game was told last.</param>
/// <param name="Answered">The last one that the player has seen.</param>
internal sealed record Invited(int Told = 0, int Answered = 0)
{
    public const int JOINED = 1;
    public const int BEFRIENDED = 2;

    /// <summary>Has come so far that there is a reward, and has brought it once it is answered.</summary>
    public const int ARRIVED = 3;
}
