/*
 * Act goes through its cases in a fixed order and ends with the first that fits: confirming a
 * purchase, an open offer, the open store, a postcard, and at last a new look at an offer or the
 * store. New looks are at least two hours apart. Each draws wantsToBuy, which TakeCrate and
 * TakeGoods use up through CanTake.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>
/// Sometimes opens the store, takes free items, and buys one other that the player can pay. Also opens offers with something to collect, and
/// takes their crates.
/// </summary>
internal sealed class GoShopping : IHabit
{
    private const int LOOKS_PER_PURCHASE = 3;

    private static readonly TimeSpan betweenLooks = TimeSpan.FromHours(2);

    private DateTimeOffset nextLook;
    /// <summary>
    /// Drawn anew with each look, true in one of three, and cleared by CanTake as soon as it
    /// accepts an item that needs it.
    /// </summary>
    private bool wantsToBuy;

    /// <summary>Comes before <see cref="CloseNews"/>, which would close the offers.</summary>
    public int Place => 7;

    public string? Act(SimulatedPlayer player)
    {
        Router router = player.Router;
        MenuTab store = router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;
        PopUp? front = router.popUps.OpenPopups.LastOrDefault(popup => popup.SceneObject.IsActiveInScene);
        // A confirmation is answered only over the store or a lowest offer. Index 0 exists,
        // because front comes from the same list.
        if (front is ConfirmationItemPopUp question && (store.IsSelected() || router.popUps.OpenPopups[0] is MultiOfferPopup))
        {
            player.Press(question.finalFinishButton);
            return "a purchase";
        }

        if (front is MultiOfferPopup offer)
            return TakeCrate(player, offer);
        if (router.popUps.OpenPopupsAmount > 0 || router.popUps.HasEventsInStack()
            || player.Managers.UiEvents.IsBlocked || player.Board.IsTurnInProgress)
            return null;
        if (store.IsSelected())
            return TakeGoods(player);

        if (router.Find<StickerContainer>("gameAds")!.GetStickers().Find(sticker => sticker.SceneObject.IsActiveInScene) is { } postcard
            && HeadlessGame.CanClick(postcard.clickButton!))
        {
            player.Press(postcard.clickButton!);
            player.Game.Run(4f);
            return "a postcard";
        }

        if (player.Now < nextLook || player.Now > player.EndOfVisit)
            return null;

        // Set before the choice between badge and store, so either one counts as the look.
        nextLook = player.Now + betweenLooks;
        wantsToBuy = player.Luck.Next(LOOKS_PER_PURCHASE) == 0;
        if (router.Find<StickerContainer>("rightShopPacks")!.GetStickers()
            .Find(sticker => sticker is { SceneObject.IsActiveInScene: true, badge.IsShown: true }) is { } badge
            && player.Luck.Next(2) == 0 && HeadlessGame.CanClick(badge.clickButton!))
        {
            player.Press(badge.clickButton!);
            player.Game.Run(1f);
            return "a look at an offer";
        }

        player.Press(store);
        player.Game.Run(2f);
        return "a look into the store";
    }

    private string TakeCrate(SimulatedPlayer player, MultiOfferPopup offer)
    {
        // Waits until the offer is gone, its blocker is off or another popup lies on top. The last
        // popup is compared only while the offer is still active.
        player.Game.RunUntil(() => !offer.SceneObject.IsActiveInScene || !offer.uiBlocker.SceneObject.IsActive
            || player.Router.popUps.OpenPopups[^1] != offer, 60f);
        // FindLast stops at its first match from the end, so CanTake accepts no crate but the one
        // that is pressed. Without a match the offer is closed.
        StoreMultiOfferItem? crate = offer.storeMultiOfferItems.FindLast(item => item.SceneObject.IsActiveInScene && CanTake(player, item));
        player.Press(crate?.clickButton ?? offer.close!);
        player.Game.Run(1f);
        return crate == null ? "enough of an offer" : "a crate";
    }

    private string TakeGoods(SimulatedPlayer player)
    {
        StorePage page = player.Router.Find<StorePage>("storePage")!;
        // MinBy goes through all shown items, so the first payable one that needs wantsToBuy
        // clears it and joins the free ones in a random draw. With nothing to take, the result is
        // null and the player returns to the game tab.
        StoreItem? goods = page.storeSections.SelectMany(section => section.storeItems).Append(page.offer)
            .Where(item => item.SceneObject.IsActiveInScene && CanTake(player, item)).MinBy(_ => player.Luck.Next());
        if (goods == null)
        {
            player.Press(player.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
            return "enough of the store";
        }

        page.scrollRect.ScrollTo(goods);
        player.Game.Run(0.5f);
        player.Press(goods.clickButton!);
        player.Game.Run(1f);
        return "something from the store";
    }

    /// <summary>True for free items, and for one other in each visit to the store.</summary>
    private bool CanTake(SimulatedPlayer player, StoreItem item)
    {
        if (item.clickButton is not { IsInteractable: true, SceneObject.IsActiveInScene: true }
            || player.Managers.Features.Get<ShopManager>().GetShop.FindShopItem(item.StoreItemId) is not { IsUsedUp: false } known)
            return false;

        (string currency, long price) = known.VirtualCurrencyPrices.First();
        // Only the first price counts. With 60 held and a price of 50, "BS" is accepted at once,
        // while another currency also needs wantsToBuy. A price of 0 is accepted whatever the
        // player holds.
        bool canPay = player.Player.GetCurrency(currency) >= price;
        if (price == 0 || (currency == "BS" && canPay))
            return true;
        if (!wantsToBuy || !canPay)
            return false;

        // Asking has an effect: a true answer spends the wish, so call this only for an item that
        // is about to be taken.
        wantsToBuy = false;
        return true;
    }
}
