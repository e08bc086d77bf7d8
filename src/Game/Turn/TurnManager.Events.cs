using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What the game reports of each turn.</summary>
public sealed partial class TurnManager
{
    private const string STEP = "step";
    private const string REWARD = "reward_";

    public void SendStepEvent(SuccessLevel successLevel, Collectable? found, Collectable next, int coins, bool isAutoPlay)
    {
        Dictionary<string, string> payload = DescribeStep(STEP, successLevel, coins);
        if (successLevel == SuccessLevel.Fail)
            payload["result"] = "failed_step";
        else if (found != null)
            AddRewards(payload, found);

        payload["next_result"] = next.Name;
        payload["auto_ind"] = isAutoPlay ? "1" : "0";
        Send(payload, Bet);
    }

    public void SendGameTabEvent(Collectable next, bool isSwipe, MenuTab? previous)
    {
        Dictionary<string, string> payload = DescribeStep("game_tab_selected", SuccessLevel.Good, 0);
        payload["next_result"] = next.Name;
        if (previous != null)
        {
            payload["swipe_ind"] = isSwipe.ToString();
            payload["prev_page"] = previous.id;
        }

        Send(payload, game.bet.value);
    }

    private Dictionary<string, string> DescribeStep(string eventName, SuccessLevel successLevel, int coins) => new()
    {
        ["table"] = "steps",
        ["event"] = eventName,
        ["score"] = Text((int)successLevel),
        ["step_CN"] = Text((long)coins * CoinValue)
    };

    private void AddRewards(Dictionary<string, string> payload, Collectable found)
    {
        Dictionary<string, long> rewards = found.GetVcs(player.GetLevelForMultiplier());
        rewards[Player.STEPS] = rewards.GetValueOrDefault(Player.STEPS) + collectableManager.ComputeConvertedSteps(found, Bet).Converted;

        payload["result"] = found.Name;
        foreach ((string code, long amount) in rewards)
            payload[REWARD + code] = Text(amount);
    }

    private static void Send(Dictionary<string, string> payload, int bet)
    {
        payload["current_bet"] = Text(bet);
        EventsManager.Instance.SendEvent(payload);
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
