using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>The reports about turns, and the offers when the player runs out of spins.</summary>
public abstract partial class WheelGame<TCanvas>
{
    private const string ARRIVAL = "scene_entered";

    private string offerSource = "";

    /// <summary>The moment that is raised when too few spins are left.</summary>
    protected abstract EventType OutOfTokensEventType { get; }

    /// <summary>Reports an event together with the scene's current state.</summary>
    protected abstract void Send(string name, params IEnumerable<(string Key, object? Value)> details);

    protected abstract void TellShortage(long bet, bool isOnArrival);

    /// <summary>Answers a press on the wheel's button for which too few spins are left.</summary>
    protected abstract Task AnswerShortage();

    protected abstract void ReportSpin(int steps, IReadOnlyList<TrailPrize> stops);

    /// <summary>Returns the total of all prizes at these stops, by the names that reports use.</summary>
    protected static Dictionary<string, long> CalculateTurnRewards(IEnumerable<TrailPrize> stops) =>
        stops.SelectMany(stop => stop.RewardsForAnalytics).GroupBy(reward => reward.Key, reward => reward.Value)
            .ToDictionary(amounts => amounts.Key, amounts => amounts.Sum());

    /// <summary>Describes the stretch between two milestones that holds the location.</summary>
    /// <param name="milestoneLocation">The milestone at the stretch's end; null for the next one.</param>
    protected IEnumerable<(string Key, object? Value)> DescribeState(int location, int? milestoneLocation = null)
    {
        TrailPrize[] milestones = Milestones;
        int index = Array.FindIndex(
            milestones, milestone => milestoneLocation == null ? location < milestone.Location : milestone.Location == milestoneLocation);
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

    private bool HasEnded => Player.ServerTime >= Run.EndDate;

    private void OfferSpins(string source)
    {
        if (HasEnded)
        {
            UseUpSpins();
            return;
        }

        offerSource = source;
        TellShortage(Bet.value, isOnArrival: source == ARRIVAL);
    }

    private async Task AnswerPress()
    {
        offerSource = "spin_button_clicked";
        int before = Bet.value;
        await AnswerShortage();
        if (Bet.value != before && Wheel.Exists())
            ShowBet();
    }

    /// <summary>After the event's end, the player can go on with the remaining spins and a lower bet.</summary>
    private void UseUpSpins()
    {
        Bet.Lower(Tokens);
        ShowBet();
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
