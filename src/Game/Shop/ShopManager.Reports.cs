using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What reports say about offers.</summary>
public sealed partial class ShopManager
{
    private const string SAVED_STREAK = "DuelSaveYourStreak";

    /// <summary>Raised when the task of a section is done, even if the section is still locked.</summary>
    public event Action<MultiOfferItem>? OnMesTaskInOfferMissionCompleted;

    internal ShopReports Reports { get; }

    /// <summary>Why an offer's popup was opened. The names are sent in reports.</summary>
    public enum PopupOpenSource
    {
        None = 0,
        auto_trigger,
        out_of_steps,
        out_of_gems,
        out_of_coins,
        badge_clicked,
        after_purchase,
        locked_task_completed,
        duel_kys,
    }

    /// <summary>How an offer's popup was closed. The names are sent in reports.</summary>
    public enum PopupCloseSource
    {
        /// <summary>The offer's time was up.</summary>
        None = 0,
        x_button,
        purchase,
    }

    public enum StoreOpenSource
    {
        None = 0,
        top_bar_clicked,
        store_clicked,
        offer_redirect,
    }

    /// <summary>The offer to save a streak after a lost duel. Later reports about it name the duel as their source.</summary>
    public async Task<ShopItem?> FindDuelSaveYourStreakOffer()
    {
        ShopItem? offer = await LookForOffer(SAVED_STREAK);
        Reports.Source = PopupOpenSource.duel_kys;
        return offer;
    }

    internal void TellTaskCompleted(MultiOfferItem task) => OnMesTaskInOfferMissionCompleted.Raise(task);
}
