using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>Somebody at the other end of an invitation.</summary>
/// <param name="Id">By which the server knows whom the player has brought.</param>
/// <param name="Token">Of the link that has brought them.</param>
public sealed record InvitedFriend(OtherPlayerInfo Player, InviteState State, string Id, string Token)
{
    /// <summary>Missing when the record says nothing that can be read.</summary>
    public static InvitedFriend? Read(DeeplinkData link)
    {
        try
        {
            return Json.Read<Payload>(link.additional_data) is { } payload && Json.Read<Dictionary<string, object?>>(payload.invited_user_data) is { } player
                ? new InvitedFriend(new OtherPlayerInfo(player), (InviteState)payload.invite_state, link.id, link.token) : null;
        }
        catch (Exception failure) when (failure is JsonException or FormatException or InvalidCastException)
        {
            return null;
        }
    }

    /// <param name="invited_user_data">The text of a JSON object within the text of one.</param>
    private sealed record Payload(string invited_user_data = "", int invite_state = 0);
}
