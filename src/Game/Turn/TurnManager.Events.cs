/*
 * Builds two reports as lists of key and value pairs for Send: "step" for a turn on the board, and
 * "game_tab_selected" for a change of tab. Both begin with the pairs of DescribeStep, which ends
 * with whatever the callbacks in StepDetails return at that moment. The turn's report then adds
 * its result and details that depend on the kind of item found.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports about turns.</summary>
public sealed partial class TurnManager
{
    /// <summary>
    /// On Fail the result is "failed_step" and a Collectable's rewards are left out, but an
    /// IPlayedItem still adds its own description.
    /// </summary>
    public void SendStepEvent(SuccessLevel successLevel, IBucketItem? found, IBucketItem next, int coins, bool isAutoPlay) =>
        Send("steps", "step", [
            .. DescribeStep(successLevel, coins, next, Bet),
            ("result", successLevel == SuccessLevel.Fail ? "failed_step" : NameOf(found)),
            ("auto_ind", isAutoPlay),
            .. found switch
            {
                Collectable treasure when successLevel != SuccessLevel.Fail => DescribeRewards(treasure),
                IPlayedItem played => played.Describe(),
                _ => []
            }]);

    /// <summary>
    /// Takes the bet selected now, because Bet keeps the value from the start of the last turn.
    /// </summary>
    public void SendGameTabEvent(IBucketItem next, bool isSwipe, MenuTab? previous) =>
        Send("steps", "game_tab_selected", [
            .. DescribeStep(SuccessLevel.Good, 0, next, game.bet.value),
            ("swipe_ind", previous == null ? null : isSwipe.ToString()),
            ("prev_page", previous?.id)]);

    /// <summary>A raid has one name, although boosters give it others on the reels.</summary>
    private static string? NameOf(IBucketItem? item) => item is IPlayedItem ? item.Id : item?.Name;

    /// <summary>
    /// The cast comes before the multiplication, so 2,000,000 coins at a CoinValue of 2,000 give
    /// 4,000,000,000 instead of overflowing an int.
    /// </summary>
    private IEnumerable<(string Key, object? Value)> DescribeStep(SuccessLevel successLevel, int coins, IBucketItem next, int bet) =>
    [
        ("score", (int)successLevel),
        ("step_CN", (long)coins * CoinValue),
        ("next_result", NameOf(next)),
        ("current_bet", bet),
        .. StepDetails.SelectMany(describe => describe())
    ];

    private IEnumerable<(string Key, object? Value)> DescribeRewards(Collectable found)
    {
        Dictionary<string, long> rewards = found.GetVcs(player.GetLevelForMultiplier());
        // Converted steps are added to granted ones: 10 and 5 are reported as 15, and a find
        // without steps starts from 0.
        rewards[Currencies.STEPS] = rewards.GetValueOrDefault(Currencies.STEPS) + collectableManager.ComputeConvertedSteps(found, Bet).Converted;
        return rewards.Select(reward => ($"reward_{reward.Key}", (object?)reward.Value));
    }
}
