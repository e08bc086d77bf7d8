using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>Invited friends with news for the player, and the player's progress towards the invite rewards.</summary>
/// <param name="images">Pictures for the popup and the badge, if the server has any.</param>
public sealed record InviteData(
    List<DeeplinkData>? invited_users = null, InviteData.Rounds? reward_config = null, List<Dictionary<string, object?>>? images = null,
    [property: JsonConverter(typeof(ObjectOrItsTextConverter<InviteData.Progress>))] InviteData.Progress? invite_rewards = null)
{
    public sealed record Rounds(InviteRewardConfig? invite_prize = null);

    /// <param name="counter_size">The number of rewards in a round.</param>
    public sealed record InviteRewardConfig(int counter_size = 0);

    public sealed record Progress(
        Counter? player_invite_progress = null, Counter? player_grand_prize_progress = null, Counter? player_invite_multiplier_progress = null);

    /// <param name="bucket">Selects which of several reward lists applies to this player.</param>
    public sealed record Counter(
        int counter = 0, [property: JsonConverter(typeof(TextOrNumberConverter))] string bucket = "");
}

public sealed record InviteLinkConfig(string invite_link = "", string invite_title = "", string invite_message = "");
