namespace Kestrane.Server;

/// <summary>A player who started by another player's link, stored with the inviter.</summary>
/// <param name="Told">The state that the game was told last.</param>
/// <param name="Answered">The last state that the player has seen.</param>
internal sealed record Invited(int Told = 0, int Answered = 0)
{
    public const int JOINED = 1;
    public const int BEFRIENDED = 2;

    /// <summary>The friend has come far enough for a reward, which is paid once the player has answered.</summary>
    public const int ARRIVED = 3;
}
