using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>What the game tells of the turns, and who may have spins to sell.</summary>
public abstract partial class WheelGame<TCanvas>
{
    private string offerSource = "";

    /// <summary>The moment at which too few spins are left.</summary>
    protected abstract EventType OutOfTokensEventType { get; }

    /// <summary>With what is true in the scene just now.</summary>
    protected abstract void Send(string name, params IEnumerable<(string Key, object? Value)> details);

    protected abstract void TellShortage(Moment moment);

    protected abstract void ReportSpin(int steps, IReadOnlyList<TrailPrize> stops);

    /// <summary>All that these stops bring, as reports name it.</summary>
    protected static Dictionary<string, long> CalculateTurnRewards(IEnumerable<TrailPrize> stops) =>
        stops.SelectMany(stop => stop.RewardsForAnalytics).GroupBy(reward => reward.Key, reward => reward.Value)
            .ToDictionary(amounts => amounts.Key, amounts => amounts.Sum());

    /// <summary>The stretch between two milestones on which somebody is.</summary>
    /// <param name="milestoneLocation">That which is meant; otherwise the next one.</param>
    protected IEnumerable<(string Key, object? Value)> DescribeState(int location, int? milestoneLocation = null)
    {
        TrailPrize[] milestones = Milestones;
        int index = Array.FindIndex(milestones, milestone => milestoneLocation == null ? location < milestone.Location : milestone.Location == milestoneLocation);
        if (index < 0)
            index = milestones.Length - 1;

        TrailPrize next = milestones[index];
        return
        [
            ("current_milestone", index + 1), ("milestone_count", milestones.Length),
            ("milestone_steps_goal", next.Location - (index > 0 ? milestones[index - 1].Location : 0)),
            ("milestone_steps_goal_net", next.Location - location),
            ("milestone_reward", RewardsJson.ConvertToRewardsJson(next.RewardsForAnalytics)),
            ("current_bet", bet?.value ?? 1), ("is_autoplay_on", Wheel.Exists() && Wheel.IsAutoPlayOn),
        ];
    }

    private void OfferSpins(string source)
    {
        // With those that are left the player can go on, for less.
        if (Player.ServerTime >= Run.EndDate)
        {
            Bet.Increase(Tokens, isBoosterActive: false);
            ShowBet();
            return;
        }

        offerSource = source;
        TellShortage(new Moment(OutOfTokensEventType, new() { [Run.CurrencyId] = Bet.value - Tokens }));
    }

    private void FollowOffer(PopUp popup, EventType moment)
    {
        if (moment != OutOfTokensEventType)
            return;

        long before = Tokens;
        Send("insufficient_tokens_popup_opened", ("source", offerSource));
        popup.OnceClosed(() => Send("insufficient_tokens_popup_closed", ("action_taken", Tokens > before ? "purchase" : "x_button")));
    }
}
