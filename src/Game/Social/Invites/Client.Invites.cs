namespace Kestrane.Tolvik;

/// <summary>Server calls for invitations: the friends a player has invited, and the sender of the link they came by.</summary>
public sealed partial class Client
{
    /// <summary>The preferences with the player whose link has led to the game, and with the proof from that link.</summary>
    internal const string INVITER = "InviteManager_ResolvedToken", PROOF = "InviteManager_Proof";

    public async Task<InviteData> GetInviteData() => await Ask<InviteData>("GetInviteData") ?? new InviteData();

    /// <summary>All invited friends, including those that the player has already been told about.</summary>
    public Task<List<DeeplinkData>?> GetInvitedUsers() => Ask<List<DeeplinkData>>("GetInvitedUsers");

    public async Task<InviteLinkConfig> GenerateInviteLink() =>
        await Call<InviteLinkConfig>("GenerateInviteLink", kind: CallKind.Count) ?? new InviteLinkConfig();

    /// <summary>Null when there is no such player.</summary>
    public Task<DeeplinkData?> GetLinkSenderData(string inviteSenderId) =>
        Ask<DeeplinkData>("GetLinkSenderData", new { token = inviteSenderId });

    /// <summary>
    /// Like <see cref="GetLinkSenderData"/>, but the server also stores the sender as the one who invited this player, if the player is
    /// new.
    /// </summary>
    /// <param name="proof">Proves that the sender has shared the link. Without it, the sender gets a friend request instead of a friend.</param>
    public Task<DeeplinkData?> SetLinkSenderData(string inviteSenderId, string proof) =>
        Call<DeeplinkData>("SetLinkSenderData", new { token = inviteSenderId, proof });

    /// <summary>Marks the news about an invited friend as seen.</summary>
    public Task SetDeeplinkUnavailable(string token) => CallForText("SetDeeplinkUnavailable", new { token });

    /// <summary>Collects the reward for an invited friend who has reached the required level.</summary>
    public Task RewardForLevelAchieved(string invitedUserID) => CallForText("RewardForLevelAchieved", new { invitedUserID });

    /// <summary>Collects the reward for an invited friend who has joined.</summary>
    public Task<Dictionary<string, object?>?> RewardForInvitingUser(string invitedUserID) =>
        Call<Dictionary<string, object?>>("RewardForInvitingUser", new { invitedUserID });
}
