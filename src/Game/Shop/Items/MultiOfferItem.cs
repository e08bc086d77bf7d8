/*
 * Puts a multi-offer section on top of ShopItem: its place, score, purchase limit, blocking rules
 * and optional task. Nearly everything is read from the record on each access, while the task is
 * created once in the constructor. IsAvailable combines the base checks with the purchases of the
 * whole offer, and ToDictionary flattens the section for display. CalculateIsContainsClosingItem
 * has to run before IsContainingClosingItem says anything about the actual prize.
 */
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>One section of a multi-offer, which is bought section by section.</summary>
public sealed class MultiOfferItem : ShopItem, IOfferSection
{
    public MultiOfferItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
        : base(record, catalogItem, host, untilClosed) =>
        TaskMission = TaskInOfferMission.Create(record, this, text => host.Report(text));

    public string MultiOfferId => Record.multi_offer_id ?? "";

    /// <summary>The section's place in the offer.</summary>
    public int SectionId => Record.section_id;

    /// <summary>The section opens after the previous one was bought.</summary>
    public bool IsSequential => Record.is_sequential;
    public bool IsLimitedPurchaseAmount => Record.is_limited_purchase_amount;

    /// <summary>The number of purchases over all sections.</summary>
    public int PurchaseLimit => Record.purchase_limit;

    /// <summary>The points that this section adds to the offer's bar, and the bar's current points.</summary>
    public int ScoreReward => Record.score_reward;
    public int CurrentScore => Record.current_score;
    public List<Mission>? Missions => Record.missions;

    /// <summary>
    /// Null when the section has no task; HasTaskInOfferMission and the task entries in
    /// ToDictionary depend on that.
    /// </summary>
    public TaskInOfferMission? TaskMission { get; }
    public bool IsUnlimitedOffer => Record.is_unlimited_offer;

    /// <summary>Buying this section opens the sections in <see cref="UnblockItems"/>.</summary>
    public bool IsBlocker => Record.is_blocker;
    public List<int> UnblockItems => Record.unblock_items ?? [];

    /// <summary>Of the blockers in one group, the player can buy only one.</summary>
    public string ChoiceGroup => Record.choice_group ?? "";
    public bool IsGrandPrize => Record.is_grand_prize;
    public bool ShowGrandPrizePopup => Record.show_grand_prize_popup;
    public bool ShowProgressCounter => Record.show_progress_counter;
    public bool IsBigPrize => Record.is_big_prize;

    public bool IsBuyAll => OfferSections.BuysAll(ID);
    /// <summary>
    /// With a score or sections to unblock, a section is worth buying without a prize, so
    /// GetActiveBundle returns an empty bundle instead of null when neither bundle is found. A
    /// blocker with an empty unblock list still needs a prize.
    /// </summary>
    protected override bool NeedsPrize => ScoreReward == 0 && !(IsBlocker && UnblockItems.Count > 0);

    /// <summary>
    /// Through the interface, a limit of 5 reads as 0 while the section isn't limited; the public
    /// property still gives 5.
    /// </summary>
    int IOfferSection.PurchaseLimit => IsLimitedPurchaseAmount ? PurchaseLimit : 0;

    public bool HasMissions() => Missions is { Count: > 0 };
    public bool HasTaskInOfferMission() => TaskMission != null;

    /// <summary>
    /// Until this runs the inherited value is true. A section without an active bundle gets false.
    /// </summary>
    public void CalculateIsContainsClosingItem(Catalog catalog) =>
        IsContainingClosingItem = GetActiveBundle(catalog)?.IsContainingClosingItem() == true;

    /// <summary>
    /// Sections with the same offer id share one stored timer start. The base constructor can call
    /// this before this class's constructor body runs, so it may depend only on the record.
    /// </summary>
    public override string GetTimerID() => MultiOfferId;

    /// <summary>
    /// An unlimited offer skips every other check, including level, chain lock and expiry.
    /// Otherwise a limit of 3 lets totals 0 to 2 through and stops at 3, unless the badge is
    /// persistent.
    /// </summary>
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
        // Without a task these keys are absent, not null, so readers should check is_task first.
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
}
