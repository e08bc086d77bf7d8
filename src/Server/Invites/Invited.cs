namespace Kestrane.Server;

/// <summary>A player who joined by another player's link. The record is stored with the inviter.</summary>
/// <param name="Told">The last state that was sent to the game.</param>
/// <param name="Answered">The last state that the player has seen.</param>
/// <param name="Since">When the friend joined. Missing in older records.</param>
internal sealed record Invited(int Told = 0, int Answered = 0, DateTimeOffset? Since = null)
{
    public const int JOINED = 1;
    public const int BEFRIENDED = 2;

    /// <summary>The friend has come far enough for a reward, which is paid once the player has answered.</summary>
    public const int ARRIVED = 3;
}
