namespace Kestrane.Tolvik;

/// <summary>Friends whom the player has brought to the game, and whoever has brought her.</summary>
public sealed partial class Client
{
    public async Task<InviteData> GetInviteData() => await Call<InviteData>("GetInviteData") ?? new InviteData();

    /// <summary>All of them, also those that the player has been told of.</summary>
    public Task<List<DeeplinkData>?> GetInvitedUsers() => Call<List<DeeplinkData>>("GetInvitedUsers");

    public async Task<InviteLinkConfig> GenerateInviteLink() => await Call<InviteLinkConfig>("GenerateInviteLink") ?? new InviteLinkConfig();

    /// <summary>Missing when there is no such player.</summary>
    public Task<DeeplinkData?> GetLinkSenderData(string inviteSenderId) =>
        Call<DeeplinkData>("GetLinkSenderData", new { token = inviteSenderId });

    /// <summary>The same, and the server notes who has brought this player, if she is new.</summary>
    /// <param name="proof">From the link: that its sender has shared it. Without it, the sender gets a request and no friend.</param>
    public Task<DeeplinkData?> SetLinkSenderData(string inviteSenderId, string proof) =>
        Call<DeeplinkData>("SetLinkSenderData", new { token = inviteSenderId, proof });

    /// <summary>The player has seen what became of a friend.</summary>
    public Task SetDeeplinkUnavailable(string token) => CallForText("SetDeeplinkUnavailable", new { token });

    /// <summary>The player gets what a friend has brought.</summary>
    public Task RewardForLevelAchieved(string invitedUserID) => CallForText("RewardForLevelAchieved", new { invitedUserID });

    /// <summary>What a friend brings just by coming.</summary>
    public Task<Dictionary<string, object?>?> RewardForInvitingUser(string invitedUserID) =>
        Call<Dictionary<string, object?>>("RewardForInvitingUser", new { invitedUserID });
}
