using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Friends who bring friends.</summary>
public interface IInviteManager
{
    /// <summary>The player is new, and it is known who has invited them.</summary>
    bool DisplayModifiedLoginFlow { get; }
    OtherPlayerInfo? GetInvitingPlayerData { get; }

    Task Init();
    void SendEvent(string eventName, string action_taken, string? friend_id);
}
