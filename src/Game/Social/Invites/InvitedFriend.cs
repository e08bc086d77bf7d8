using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>A player on the other side of an invitation: an invited friend, or the sender of a link.</summary>
/// <param name="Id">The server's id for this invitation.</param>
/// <param name="Token">The token of the invite link.</param>
public sealed record InvitedFriend(OtherPlayerInfo Player, InviteState State, string Id, string Token)
{
    /// <summary>Null when the record can't be read.</summary>
    public static InvitedFriend? Read(DeeplinkData link)
    {
        try
        {
            return Json.Read<Payload>(link.additional_data) is { } payload
                && Json.Read<Dictionary<string, object?>>(payload.invited_user_data) is { } player
                ? new InvitedFriend(new OtherPlayerInfo(player), (InviteState)payload.invite_state, link.id, link.token) : null;
        }
        catch (Exception failure) when (failure is JsonException or FormatException or InvalidCastException)
        {
            return null;
        }
    }

    /// <param name="invited_user_data">A JSON object as text, inside the JSON text of the payload.</param>
    private sealed record Payload(string invited_user_data = "", int invite_state = 0);
}
