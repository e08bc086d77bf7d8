using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Going gold, with a ticket that is bought in the pass's popup or won elsewhere.</summary>
public sealed partial class SeasonPassManager : IBundleItemOwner
{
    private const string PREMIUM_TICKET = "SeasonPassPremiumTicket", LAST_CHANCE_TICKET = "SeasonPassLastChanceTicket";
    private const string PREMIUM_POPUP_ID = "PremiumReceivePopup", GOLD_POPUP_ID = "season_pass_gold";

    /// <summary>True from the arrival of the ticket until the last lock has opened.</summary>
    public bool IsPremiumFlowActive { get; private set; }

    public bool IsLivePassPremium => Event is { IsUserPremium: true };

    /// <summary>Returns whether the player has an unused ticket, for example one that was won while there was no pass.</summary>
    public Task<bool> HasPremiumTicket() => HasTicket(PREMIUM_TICKET);

    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (item.Id == LAST_CHANCE_TICKET)
        {
            await CollectLastChance();
            return;
        }
        if (!IsAvailable())
            return;

        // Loyalty points come first, so that the golden vine is the last thing that the player sees of a purchase.
        await (occasion.GrantLoyalty?.Invoke() ?? Task.CompletedTask);
        if (passPopup is { SceneObject.IsActiveInScene: true })
        {
            await TurnGolden();
            return;
        }

        // The popup in which the ticket was bought may have to close first.
        TellOfGold().Forget("Announcing a golden ticket");
    }

    /// <summary>Announces a ticket that has arrived, and turns the vine golden afterwards.</summary>
    public async Task<PopUp?> SetupPremiumPopup()
    {
        return await RenderNote(PREMIUM_POPUP_ID, Event) is { } popup
            ? Frame.Router.popUps.HoldOnceClosed(popup, TurnGoldenLater, "Using a golden ticket") : null;
    }

    private async Task TellOfGold()
    {
        if (await SetupPremiumPopup() is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Turns the vine golden in the open popup, as long as there is a leaf to come.</summary>
    private async Task TurnGoldenLater()
    {
        if (!IsAvailable() || IsLivePassPremium)
            return;

        await TurnGolden(opensVine: IsInProgress());
        await WaitWhile(() => passPopup is { SceneObject.IsActiveInScene: true } || IsRewardClaimFlowActive);
    }

    private async Task GoGold(PassPopup popup)
    {
        SendEvent(ANALYTICS_ACTIVATE_BUTTON_CLICKED, null, ("source", "world"));
        popup.SetInteractable(false);
        try
        {
            if (await Frame.Router.popUps.WithLoader(shop.LookForOffer(PREMIUM_TICKET)) is { } offer
                && Event is { } pass && await AskForGold(pass, offer) && await shop.Buy(offer.ID) == PurchaseEnd.TooPoor)
                shop.GoOnAfterShortage(offer.VirtualCurrency, () => ShowAgain().Forget("Opening the season pass again"));
        }
        finally
        {
            if (popup.Exists())
                popup.SetInteractable(true);
        }
    }

    /// <summary>Shows all golden prizes and the price. The player may have too little to pay it.</summary>
    private async Task<bool> AskForGold(SeasonPass pass, ShopItem offer)
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(GOLD_POPUP_ID) is not ConfirmationItemPopUp popup)
            return true;

        GoldenPrice price = DescribePrice(offer)!;
        long missing = price.Currency.Length > 0 ? offer.VirtualCurrencyPrices[price.Currency] - Player.GetCurrency(price.Currency) : 0;
        await popups.TryWithLoader(() => Render(popup));
        bool isWanted = false;
        popup.WhileOpen(popup.OnConfirmed, () =>
        {
            isWanted = true;
            popup.Close();
        });
        await popups.OpenAndBlockUntilDeactivated(popup);
        return isWanted;

        async Task Render(ConfirmationItemPopUp popup)
        {
            string unit = price.Currency != Currencies.GEMS ? "" : missing == 1 ? " gem" : " gems";
            string words = "A second gift on every leaf, and the honey pot!"
                + (missing > 0 ? $"\nYou need {Conversion.FormatNumber(missing)} more{unit}." : "");
            await popup.Render(pass.DynamicImages, words, buttonText: null, timer: null);
            popup.Render("Go gold!", price.Amount, enablePrizeIcon: price.Currency.Length > 0);
            if (price.Currency.Length > 0)
                popup.ShowCurrency(price.Currency);
            await popup.ShowPrizes(DescribePrizes([.. pass.PremiumRewards.Select(FindPrize)], pass));
        }
    }

    private static GoldenPrice? DescribePrice(ShopItem? offer) => offer == null ? null
        : offer.IsRealMoney() ? new GoldenPrice("", offer.LocalizedRealMoneyPriceString ?? "")
        : offer.IsFree() || offer.VirtualCurrency.Length == 0 ? new GoldenPrice("", "Free")
        : new GoldenPrice(offer.VirtualCurrency, Conversion.FormatNumber(offer.VirtualCurrencyPrices[offer.VirtualCurrency]));

    private async Task ShowAgain()
    {
        if (await RenderPopup() is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    private async Task TurnGolden(bool opensVine = false)
    {
        SeasonPass pass = Event!;
        IsPremiumFlowActive = true;
        object flow = new();
        Frame.UiEvents.AddBlocker(flow);
        try
        {
            await Frame.Client.ConvertToSeasonPassPremium();
            if (passPopup is not { SceneObject.IsActiveInScene: true })
            {
                await Frame.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { [PREMIUM_PRIZE_ID] = 1 });
                badge.ShowState(isPremium: true, pass.AreAllMissionsCompleted, isNew: true);
            }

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
            Frame.UiEvents.RemoveBlocker(flow);
        }
    }

    /// <summary>Opens the vine with its locks still closed. Ends when it is visible.</summary>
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
