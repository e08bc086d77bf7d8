using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

public sealed class NoInvites : IInviteManager
{
    public bool DisplayModifiedLoginFlow => false;
    public OtherPlayerInfo? GetInvitingPlayerData => null;

    public Task Init() => Task.CompletedTask;

    public void SendEvent(string eventName, string action_taken, string? friend_id)
    {
    }
}
