using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Sections that are earned by playing: counts the player's progress, and marks offers that should open because a task is done.</summary>
public sealed class OfferTasks(
    ShopManager shop, OfferBadges badges, OwedOffers owed, TaskInOfferReports reports, PlayerActionObserver actions, Player player,
    TitleData titleData, GameHost host) : IFeature, IDisposable
{
    private const string LOCKED_TASK_FORCE_OPEN_ENABLED_FLAG_ID = "locked_task_force_open_enabled";

    private readonly Dictionary<string, TaskInOfferMissionHandler> handlers = [];

    public void OnSceneLoaded(Router router)
    {
        shop.OnStoreItemsUpdated += SetUp;
        shop.OnPurchaseEnded += NoteClaim;
        SetUp();
    }

    public void Dispose()
    {
        shop.OnStoreItemsUpdated -= SetUp;
        shop.OnPurchaseEnded -= NoteClaim;
        foreach (TaskInOfferMissionHandler handler in handlers.Values)
            handler.Dispose();
        handlers.Clear();
    }

    /// <summary>Creates one handler for each offer with tasks, and removes those whose offer has ended.</summary>
    public void SetUp()
    {
        List<MultiOfferItem> tasks = shop.GetShop.GetMultiOfferItemsWithTaskInOfferMissions();
        var offers = tasks.GroupBy(task => task.MultiOfferId).ToDictionary(offer => offer.Key, offer => offer.ToList());
        foreach ((string id, List<MultiOfferItem> sections) in offers)
        {
            // Offers without a badge count too: events open them.
            bool isActive = !shop.GetShop.IsSoldOut(sections[0])
                && sections.Exists(task => task is { IsActive: true, IsChainLocked: false } && task.Level <= player.GetLevel());
            if (handlers.TryGetValue(id, out TaskInOfferMissionHandler? known) && known.CountsFor(sections))
                known.UpdateOfferActive(isActive);
            else
                Create(id, isActive);
        }

        foreach (string gone in handlers.Keys.Except(offers.Keys).ToArray())
            Drop(gone);

        owed.SyncOffers(offers.Keys);
        reports.Keep(tasks.Select(task => task.TaskMission!));
    }

    private void Create(string offerId, bool isActive)
    {
        Drop(offerId);
        var handler = new TaskInOfferMissionHandler(actions, reports, host, shop.GetShop.GetMultiOfferItems(offerId), isActive);
        handler.OnMissionCompleted += Complete;
        handlers.Add(offerId, handler);
    }

    private void Drop(string offerId)
    {
        if (handlers.Remove(offerId, out TaskInOfferMissionHandler? handler))
            handler.Dispose();
    }

    private void Complete(TaskInOfferMission mission)
    {
        badges.ShowMarks();
        List<MultiOfferItem> offer = shop.GetShop.GetMultiOfferItems(mission.MultiOfferId!);
        if (offer.Find(item => item.SectionId == mission.SectionId) is { } done)
            shop.TellTaskCompleted(done);
        if (mission.IsProgressLocked && titleData.GetDeserializedValue<bool>(LOCKED_TASK_FORCE_OPEN_ENABLED_FLAG_ID)
            && offer.Exists(item => item.SectionId == mission.SectionId && item.Usages != item.Availability)
            && !OfferSections.GetPermanentlyBlockedSectionIds(offer).Contains(mission.SectionId))
            owed.MarkOwed(mission.MultiOfferId!);
    }

    private void NoteClaim(ShopItem item, PurchaseEnd end)
    {
        if (end != PurchaseEnd.Bought || item is not MultiOfferItem section || !handlers.TryGetValue(section.MultiOfferId, out var handler))
            return;

        handler.OnOfferItemClaimed(section);
        handler.UpdateActiveSectionIds(shop.GetShop.GetMultiOfferItems(section.MultiOfferId));
    }
}
