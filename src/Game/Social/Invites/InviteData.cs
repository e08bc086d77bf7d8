using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Whom the player has invited, as far as she hasn't heard of it, and how far she is on the way that they open.</summary>
/// <param name="images">Of the popup and the badge, where the server has some.</param>
public sealed record InviteData(
    List<DeeplinkData>? invited_users = null, InviteData.Rounds? reward_config = null, List<Dictionary<string, object?>>? images = null,
    [property: JsonConverter(typeof(ObjectOrItsTextConverter<InviteData.Progress>))] InviteData.Progress? invite_rewards = null)
{
    public sealed record Rounds(InviteRewardConfig? invite_prize = null);

    /// <param name="counter_size">Rewards in a round.</param>
    public sealed record InviteRewardConfig(int counter_size = 0);

    public sealed record Progress(
        Counter? player_invite_progress = null, Counter? player_grand_prize_progress = null, Counter? player_invite_multiplier_progress = null);

    /// <param name="bucket">Which of several ways is this player's.</param>
    public sealed record Counter(
        int counter = 0, [property: JsonConverter(typeof(TextOrNumberConverter))] string bucket = "");
}

public sealed record InviteLinkConfig(string invite_link = "", string invite_title = "", string invite_message = "");
