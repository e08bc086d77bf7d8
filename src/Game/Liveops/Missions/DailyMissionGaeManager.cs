using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Holds the bar of the daily missions, which is visible only in their popup.</summary>
public sealed class DailyMissionGaeManager(EventFrame frame) : TimedEvent<DailyMissionsGae>(frame, "DailyMissionsGae"), IVirtualCurrencyHandler
{
    public const string CURRENCY_ID = Currencies.DAILY_POINTS;

    public override string CurrencyItemId => CURRENCY_ID;

    /// <summary>True during a claim. The day doesn't end before it is over.</summary>
    internal bool IsClaiming { get; set; }

    /// <summary>The day doesn't end either while missions are seen, because they can still be claimed.</summary>
    internal bool IsInUse => IsClaiming || Frame.Router.popUps.OpenPopups.Any(popup => popup is DailyMissionPopup { ShowsMissions: true });

    protected override bool IsBusy => IsInUse;

    /// <summary>Returns the number of the current mission on the bar, counted from 1.</summary>
    public int GetCurrentGaeNumber() => Event!.GaeBase.Mission + 1;

    /// <summary>
    /// Returns the number of the next milestone, counted from 1; one more than their number when all are passed, and -1 when there are none.
    /// </summary>
    public int GetCurrentMilestoneIndex()
    {
        if (Event!.GaeBase.CurrentMission.milestones is not { Count: > 0 } milestones)
            return -1;

        int index = milestones.FindIndex(milestone => milestone.goal >= Event.GaeBase.Score);
        return (index < 0 ? milestones.Count : index) + 1;
    }

    protected override void Bind(Router router)
    {
    }
}
