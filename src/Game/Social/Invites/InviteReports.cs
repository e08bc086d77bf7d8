/*
 * Sends the analytics events about invitations and describes the rewards for them. Callers put
 * together their details, often from DescribeNext or DescribeRewards, and pass them to Report,
 * which adds an id and sends them on. The descriptions are read from the Invite at the moment of
 * the call, so they must be taken before its counters move if the old state is meant.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

internal static class InviteReports
{
    public static void Report(this Invite invite, string name, Player player, GameHost host, params IEnumerable<(string, object?)> details)
    {
        string now = Dates.WriteServerDate(host.Clock.Provider.GetUtcNow());
        Reports.Send("deeplinks", name, details.Append(("popup_id", Texts.HashString(now + player.GetPlayFabId()))));
    }

    public static (string, object?) DescribeNext(this Invite invite) => ("current_reward", Write(invite.AvailableReward));

    /// <summary>The next reward, the grand prize and the player's progress.</summary>
    public static IEnumerable<(string, object?)> DescribeRewards(this Invite invite)
    {
        // With progress 2 and five rewards counted 1 to 5, the status is "2/5", the current slot
        // is 3, slot_1 and slot_2 are "claimed" and the others "unclaimed". Slot names come from
        // the position in the list, but the status from RewardCounter.
        IReadOnlyList<InviteRewardItem> rewards = invite.Rewards;
        int progress = invite.CurrentProgress;
        return
        [
            invite.DescribeNext(),
            ("grand_prize", Write(invite.GrandPrize)),
            ("grand_prize_status", $"{progress}/{rewards.Count}"),
            ("current_slot", progress + 1),
            ("reward_list", RewardsJson.ConvertToRewardsJson(rewards.Index().ToDictionary(slot => $"slot_{slot.Index + 1}", slot => new
            {
                reward = PrizeManager.CreatePrizeDictionary(slot.Item.Prizes, setValue: false, includeGiftPrizes: false),
                status = progress < slot.Item.RewardCounter ? "unclaimed" : "claimed"
            }))),
        ];
    }

    /// <summary>
    /// A missing reward gives null, so its key is still passed on. Unlike the reward list, this
    /// includes gift prizes.
    /// </summary>
    private static string? Write(InviteRewardItem? reward) => reward == null ? null
        : RewardsJson.ConvertToRewardsJson(PrizeManager.CreatePrizeDictionary(reward.Prizes, setValue: false, includeGiftPrizes: true));
}
