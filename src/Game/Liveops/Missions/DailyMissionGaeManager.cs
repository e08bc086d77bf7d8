using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Holds the bar of the daily missions. It is seen in their popup only.</summary>
public sealed class DailyMissionGaeManager(EventFrame frame) : TimedEvent<DailyMissionsGae>(frame, "DailyMissionsGae"), IVirtualCurrencyHandler
{
    public const string CURRENCY_ID = Currencies.DAILY_POINTS;

    public override string CurrencyItemId => CURRENCY_ID;

    /// <summary>A claim is under way, and the day doesn't end before it.</summary>
    internal bool IsClaiming { get; set; }

    protected override bool IsBusy => IsClaiming;

    /// <summary>From 1 on.</summary>
    public int GetCurrentGaeNumber() => Event!.GaeBase.Mission + 1;

    /// <summary>The milestone ahead, from 1 on; one more than there are when all are passed, and -1 when there are none.</summary>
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
