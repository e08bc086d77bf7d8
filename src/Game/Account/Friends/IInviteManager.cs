using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Invitations of new players by their friends.</summary>
public interface IInviteManager
{
    /// <summary>The player is new, and the friend who has invited them is known.</summary>
    bool DisplayModifiedLoginFlow { get; }
    OtherPlayerInfo? GetInvitingPlayerData { get; }

    Task Init();
    void SendEvent(string eventName, string action_taken, string? friend_id);
}
