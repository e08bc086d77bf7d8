using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Going gold, with a ticket that is bought in the pass's popup or won elsewhere.</summary>
internal sealed class GoldenTicket(
    EventFrame frame, SeasonPassManager manager, PassPrizes passPrizes, PassReports reports, ShopManager shop)
{
    public const string PREMIUM_TICKET = "SeasonPassPremiumTicket", LAST_CHANCE_TICKET = "SeasonPassLastChanceTicket";
    public const string PREMIUM_PRIZE_ID = "GoldPass";
    private const string PREMIUM_POPUP_ID = "PremiumReceivePopup", GOLD_POPUP_ID = "season_pass_gold";

    /// <summary>True from the arrival of the ticket until the last lock has opened.</summary>
    public bool IsUnlocking { get; private set; }

    /// <summary>The price of the ticket; null while it isn't for sale.</summary>
    public GoldenPrice? Price => DescribePrice(shop.FindOfferByBundleItemType(PREMIUM_TICKET));

    /// <summary>Returns whether the player has an unused ticket of this kind, for example one that was won while there was no pass.</summary>
    public async Task<bool> IsOwned(string kind) => (await frame.Client.GetUserInventory()).Exists(item => item.ItemClass == kind);

    public async Task Receive(PrizeOccasion occasion)
    {
        if (!manager.IsAvailable())
            return;

        // Loyalty points come first, so that the golden vine is the last thing that the player sees of a purchase.
        await (occasion.GrantLoyalty?.Invoke() ?? Task.CompletedTask);
        if (manager.OpenVine != null)
        {
            await TurnGolden();
            return;
        }

        // The popup in which the ticket was bought may have to close first.
        TellOfGold().Forget("Announcing a golden ticket");
    }

    /// <summary>Announces a ticket that has arrived, and turns the vine golden afterwards.</summary>
    public async Task<PopUp?> Announce()
    {
        return await manager.RenderNote(PREMIUM_POPUP_ID, manager.Event) is { } popup
            ? frame.Router.popUps.HoldOnceClosed(popup, TurnGoldenLater, "Using a golden ticket") : null;
    }

    /// <summary>The player has pressed the button to go gold.</summary>
    public async Task Buy(PassPopup popup)
    {
        reports.Send(PassReports.ANALYTICS_ACTIVATE_BUTTON_CLICKED, null, ("source", "world"));
        popup.SetInteractable(false);
        try
        {
            // The server may have sold it before, and failed to turn the vine golden.
            if (await frame.Router.popUps.WithLoader(IsOwned(PREMIUM_TICKET)))
                await TurnGolden();
            else if (await frame.Router.popUps.WithLoader(shop.LookForOffer(PREMIUM_TICKET)) is { } offer
                && manager.Event is { } pass && await AskForGold(pass, offer) && await shop.Buy(offer.ID) == PurchaseEnd.TooPoor)
                shop.GoOnAfterShortage(offer.VirtualCurrency, () => ShowAgain().Forget("Opening the season pass again"));
        }
        finally
        {
            if (popup.Exists())
                popup.SetInteractable(true);
        }
    }

    private async Task TellOfGold()
    {
        if (await Announce() is { } popup)
            await frame.Router.popUps.Open(popup);
    }

    /// <summary>Turns the vine golden in the open popup, as long as there is a leaf to come.</summary>
    private async Task TurnGoldenLater()
    {
        if (!manager.IsAvailable() || manager.IsLivePassPremium)
            return;

        await TurnGolden(opensVine: manager.IsInProgress());
        await manager.WaitWhile(() => manager.OpenVine != null || passPrizes.IsHandingOut);
    }

    /// <summary>Shows all golden prizes and the price. The player may have too little to pay it.</summary>
    private async Task<bool> AskForGold(SeasonPass pass, ShopItem offer)
    {
        Popups popups = frame.Router.popUps;
        if (await popups.FindAsync(GOLD_POPUP_ID) is not ConfirmationItemPopUp popup)
            return true;

        GoldenPrice price = DescribePrice(offer)!;
        long missing = price.Currency.Length > 0 ? frame.Player.FindMissing(price.Currency, offer.VirtualCurrencyPrices[price.Currency]) : 0;
        await popups.TryWithLoader(() => Render(popup));
        bool isWanted = false;
        popup.WhileOpen(popup.OnConfirmed, () =>
        {
            isWanted = true;
            popup.Close();
        });
        manager.KeepFor(popup);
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
            await popup.ShowPrizes(passPrizes.Describe([.. pass.PremiumRewards.Select(passPrizes.Find)], pass));
        }
    }

    private static GoldenPrice? DescribePrice(ShopItem? offer) => offer == null ? null
        : offer.IsRealMoney() ? new GoldenPrice("", offer.LocalizedRealMoneyPriceString ?? "")
        : offer.IsFree() || offer.VirtualCurrency.Length == 0 ? new GoldenPrice("", "Free")
        : new GoldenPrice(offer.VirtualCurrency, Conversion.FormatNumber(offer.VirtualCurrencyPrices[offer.VirtualCurrency]));

    private async Task ShowAgain()
    {
        if (await manager.RenderVine() is { } popup)
            await frame.Router.popUps.Open(popup);
    }

    private async Task TurnGolden(bool opensVine = false)
    {
        SeasonPass pass = manager.Event!;
        IsUnlocking = true;
        object flow = new();
        frame.UiEvents.AddBlocker(flow);
        try
        {
            await frame.Client.ConvertToSeasonPassPremium();
            if (manager.OpenVine == null)
            {
                await frame.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { [PREMIUM_PRIZE_ID] = 1 });
                manager.TurnBadgeGolden(pass);
            }

            if (opensVine)
                await OpenLocked();
            pass.ConvertToPremium();
            reports.Send(PassReports.ANALYTICS_COMPLETE_ACTIVATE, null, ("source", "world"));
            manager.ShowProgress();
            if (manager.OpenVine is { } open)
                await open.TurnGolden();
        }
        finally
        {
            IsUnlocking = false;
            frame.UiEvents.RemoveBlocker(flow);
        }
    }

    /// <summary>Opens the vine with its locks still closed. Ends when it is visible.</summary>
    private async Task OpenLocked()
    {
        Popups popups = frame.Router.popUps;
        if (await manager.RenderVine() is not { } vine)
            return;

        await popups.Open(vine);
        await manager.WaitWhile(() => !vine.SceneObject.IsActiveInScene && popups.OpenPopups.Contains(vine));
    }
}
