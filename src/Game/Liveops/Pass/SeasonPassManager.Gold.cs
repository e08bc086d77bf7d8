using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Going gold: the ticket for it is bought on the vine's page, or was won elsewhere.</summary>
public sealed partial class SeasonPassManager : IBundleItemOwner
{
    private const string PREMIUM_TICKET = "SeasonPassPremiumTicket", LAST_CHANCE_TICKET = "SeasonPassLastChanceTicket";
    private const string PREMIUM_POPUP_ID = "PremiumReceivePopup";

    /// <summary>From the ticket to the last lock that has sprung.</summary>
    public bool IsPremiumFlowActive { get; private set; }

    public bool IsLivePassPremium => Event is { IsUserPremium: true };

    /// <summary>One that was won while there was no pass, or that the game hasn't come to use yet.</summary>
    public Task<bool> HasPremiumTicket() => HasTicket(PREMIUM_TICKET);

    public Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (item.Id == LAST_CHANCE_TICKET)
            return CollectLastChance();
        if (!IsAvailable())
            return Task.CompletedTask;
        if (passPopup is { SceneObject.IsActiveInScene: true })
            return TurnGolden();

        // Whoever gives it may have to close a popup first.
        TellOfGold().Forget("Telling of a golden ticket");
        return Task.CompletedTask;
    }

    /// <summary>The ticket is there already: tells so, and turns the vine golden afterwards.</summary>
    public async Task<PopUp?> SetupPremiumPopup()
    {
        if (await Frame.Router.popUps.FindAsync(PREMIUM_POPUP_ID) is not { } popup)
            return null;

        IDisposable hold = Frame.Router.popUps.Hold();
        popup.OnceClosed(() => TurnGoldenLater(hold).Forget("Using a golden ticket"));
        return popup;
    }

    private async Task TellOfGold()
    {
        if (await SetupPremiumPopup() is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Before the player's eyes, as long as there is a leaf to come.</summary>
    private async Task TurnGoldenLater(IDisposable hold)
    {
        using (hold)
        {
            if (!IsAvailable() || IsLivePassPremium)
                return;

            await TurnGolden(opensVine: IsInProgress());
            await WaitWhile(() => passPopup is { SceneObject.IsActiveInScene: true } || IsRewardClaimFlowActive);
        }
    }

    private async Task GoGold(PassPopup popup)
    {
        SendEvent(ANALYTICS_ACTIVATE_BUTTON_CLICKED, null, ("source", "world"));
        popup.SetInteractable(false);
        try
        {
            if (await Frame.Router.popUps.WithLoader(shop.LookForOffer(PREMIUM_TICKET)) is { } offer
                && await shop.Buy(offer.ID, isConfirmed: false) == PurchaseEnd.TooPoor)
                shop.GoOnAfterShortage(offer.VirtualCurrency, () => ShowAgain().Forget("Opening the season pass again"));
        }
        finally
        {
            if (popup.Exists())
                popup.SetInteractable(true);
        }
    }

    private async Task ShowAgain()
    {
        if (await RenderPopup() is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    private async Task TurnGolden(bool opensVine = false)
    {
        SeasonPass pass = Event!;
        IsPremiumFlowActive = true;
        try
        {
            await Frame.Client.ConvertToSeasonPassPremium();
            if (opensVine)
                await OpenLocked();
            pass.ConvertToPremium();
            SendEvent(ANALYTICS_COMPLETE_ACTIVATE, null, ("source", "world"));
            RenderBadge();
            if (passPopup is { SceneObject.IsActiveInScene: true } open)
                await open.TurnGolden();
        }
        finally
        {
            IsPremiumFlowActive = false;
        }
    }

    /// <summary>Ends when the vine is seen, still with its locks.</summary>
    private async Task OpenLocked()
    {
        Popups popups = Frame.Router.popUps;
        if (await base.RenderEntryPopup() is not { } vine)
            return;

        await popups.Open(vine);
        await WaitWhile(() => !vine.SceneObject.IsActiveInScene && popups.OpenPopups.Contains(vine));
    }

    private async Task<bool> HasTicket(string kind) => (await Frame.Client.GetUserInventory()).Exists(item => item.ItemClass == kind);
}
