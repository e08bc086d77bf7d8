using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>One section of an offer that is bought piece by piece.</summary>
public sealed class MultiOfferItem : ShopItem, IOfferSection
{
    public MultiOfferItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
        : base(record, catalogItem, host, untilClosed)
    {
        (SectionId, IsSequential) = (record.section_id, record.is_sequential);
        (IsLimitedPurchaseAmount, PurchaseLimit) = (record.is_limited_purchase_amount, record.purchase_limit);
        (ScoreReward, CurrentScore, Missions) = (record.score_reward, record.current_score, record.missions);
        IsUnlimitedOffer = record.is_unlimited_offer;
        (IsBlocker, UnblockItems, ChoiceGroup) = (record.is_blocker, record.unblock_items ?? [], record.choice_group ?? "");
        (IsGrandPrize, ShowGrandPrizePopup) = (record.is_grand_prize, record.show_grand_prize_popup);
        (ShowProgressCounter, IsBigPrize) = (record.show_progress_counter, record.is_big_prize);
        TaskMission = TaskInOfferMission.Create(record, this, text => host.Report(text));
    }

    public string MultiOfferId { get; private set; } = "";

    /// <summary>Its place in the offer.</summary>
    public int SectionId { get; }

    /// <summary>Opens after the one before it.</summary>
    public bool IsSequential { get; }
    public bool IsLimitedPurchaseAmount { get; }

    /// <summary>Over all sections.</summary>
    public int PurchaseLimit { get; }

    /// <summary>Points for the offer's bar, and what it has.</summary>
    public int ScoreReward { get; }
    public int CurrentScore { get; }
    public List<Mission>? Missions { get; }

    public TaskInOfferMission? TaskMission { get; }
    public bool IsUnlimitedOffer { get; }

    /// <summary>Buying it opens others.</summary>
    public bool IsBlocker { get; }
    public List<int> UnblockItems { get; }

    /// <summary>Of blockers of one group only one can be taken.</summary>
    public string ChoiceGroup { get; }
    public bool IsGrandPrize { get; }
    public bool ShowGrandPrizePopup { get; }
    public bool ShowProgressCounter { get; }
    public bool IsBigPrize { get; }

    /// <summary>Buys all sections at once.</summary>
    public bool IsBuyAll => BuysAll(ID);

    public static bool BuysAll(string id) => id.Contains("_ba", StringComparison.Ordinal);

    public bool HasMissions() => Missions is { Count: > 0 };
    public bool HasTaskInOfferMission() => TaskMission != null;

    public void CalculateIsContainsClosingItem(Catalog catalog) =>
        IsContainingClosingItem = GetActiveBundle(catalog)?.IsContainingClosingItem() == true;

    public override string GetTimerID() => MultiOfferId;

    public override bool IsAvailable(int playerLevel, int totalPurchases) =>
        IsUnlimitedOffer
        || (base.IsAvailable(playerLevel, totalPurchases)
            && Availability >= 0
            && (IsPersistentBadge || !IsLimitedPurchaseAmount || totalPurchases < PurchaseLimit));

    public override Dictionary<string, object?> ToDictionary()
    {
        var offer = new Dictionary<string, object?>(base.ToDictionary())
        {
            ["multi_offer_id"] = MultiOfferId,
            ["is_sequential"] = IsSequential,
            ["is_limited_purchase_amount"] = IsLimitedPurchaseAmount,
            ["purchase_limit"] = PurchaseLimit,
            ["section_id"] = SectionId,
            ["score_reward"] = ScoreReward,
            ["missions"] = Missions,
            ["is_unlimited_offer"] = IsUnlimitedOffer,
            ["is_grand_prize"] = IsGrandPrize,
            ["show_progress_counter"] = ShowProgressCounter,
            ["is_big_prize"] = IsBigPrize,
            ["is_task"] = HasTaskInOfferMission(),
            ["is_blocker"] = IsBlocker,
            ["unblock_items"] = UnblockItems,
            ["choice_group"] = ChoiceGroup,
        };
        if (TaskMission is { } task)
        {
            offer["task_description"] = task.Description;
            offer["task_is_step_reached"] = task.StepReached;
            offer["task_is_claimed"] = task.IsClaimed;
            offer["task_is_completed"] = task.IsCompleted;
            offer["task_is_locked"] = task.IsProgressLocked;
            offer["task_score"] = task.Score;
            offer["task_goal"] = task.Goal;
            offer["task_images"] = task.DynamicImages;
        }

        return offer;
    }

    protected override void SetId(ServerStoreItem record)
    {
        base.SetId(record);
        MultiOfferId = record.multi_offer_id ?? "";
    }
}
