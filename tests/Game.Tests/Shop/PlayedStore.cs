using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Shop;

/// <summary>The game with a store that has an item for each way to pay.</summary>
internal sealed class PlayedStore(Action<PlayerSession>? prepare = null, FaultyNetwork? network = null, string? at = null) : PlayedBoard(
    prepare, at: at, wrapTransport: network == null ? null : network.Wrap, addFeatures: [typeof(Watching)],
    content: new()
    {
        ["catalog"] = """
            { "items": [
              { "id": "film", "class": "Currency", "name": "Steps", "tags": ["daily"], "grants": { "ST": 10 } },
              { "id": "exchange", "class": "Currency", "name": "Steps", "tags": ["gems"], "grants": { "ST": 7 } },
              { "id": "box", "class": "Currency", "name": "Gift", "tags": ["gems"], "contains": ["gift_1"] }
            ] }
            """,
        ["store"] = """
            [
              { "id": "film", "bundle_id": "film", "is_ad": true, "is_daily": true, "limits": { "availability": 2 } },
              { "id": "exchange", "bundle_id": "exchange", "price": { "CN": 500 }, "tap_to_collect": true },
              { "id": "box", "bundle_id": "box", "price": { "GM": 13 } },
              { "id": "airmail", "offer_type": "floating_offer", "popup_name": "balloonOffer", "type": "pack", "has_badge": true, "badge_tab": "sky",
                "price": { "GM": 6 }, "can_display_with_others": true, "triggers": [{ "id": "OutOfCoins", "properties": {}, "priority": 3 }],
                "prize_bundle": { "virtual_currencies": { "ST": 15 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 15 } } },
              { "id": "leftovers", "offer_type": "limited_offer", "type": "pack", "price": { "GM": 8 }, "limits": { "availability": 3 },
                "availability_reduction_rates": [100, 50], "availability_display_format": "{0} left",
                "prize_bundle": { "virtual_currencies": { "ST": 11 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 11 } } },
              { "id": "bargain", "type": "pack", "price": { "GM": 2 }, "money": 199, "tap_to_collect": true,
                "limits": { "item_id_before_discount": "merchants_choice" },
                "prize_bundle": { "virtual_currencies": { "ST": 9 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 9 } } },
              { "id": "barter", "multi_offer_id": "barter", "is_multi_offer": true, "is_unlimited_offer": true,
                "popup_name": "cratesPopup", "type": "pack", "price": { "GM": 1 },
                "prize_bundle": { "virtual_currencies": { "ST": 4 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 4 } } }
            ]
            """,
    })
{
    public static readonly string[] Goods =
        ["daily_gems", "film", "steps_50", "steps_120", "coins_200", "coins_1000", "exchange", "box", "merchants_choice"];
    public static readonly string[] Offers = ["airmail", "bargain", "barter"];

    public StorePage Page => Find<StorePage>();
    public ShopManager Shop => Managers.Features.Get<ShopManager>();
    public Watching Watching => Managers.Features.Get<Watching>();
    public MenuTab Tab => Router.menuTabs.GetTab(MenuTabConstants.STORE_TAB_NAME)!;

    public StorePage Open()
    {
        CloseNews();
        RunUntil(() => !Managers.UiEvents.IsBlocked);
        Click(Tab);
        RunUntil(() => Tab.IsSelected());
        Run(2f);
        return Page;
    }

    public StoreItem? Find(string id) => Page.storeSections.SelectMany(section => section.storeItems).Append(Page.offer)
        .FirstOrDefault(item => item.StoreItemId == id && item.SceneObject.IsActiveInScene);

    /// <summary>Shows an offer on the board, or in the store if it belongs there. Returns the button that buys it.</summary>
    public Button OpenOffer(string id)
    {
        ShopItem item = Shop.GetShop.FindShopItem(id)!;
        if (item.BadgeTab == MenuTabConstants.STORE_TAB_NAME)
        {
            Open();
            Page.scrollRect.ScrollTo(Page.offer);
            return Page.offer.clickButton!;
        }

        Click(Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        RunUntil(() => !Managers.UiEvents.IsBlocked);
        PopUp? popup = null;
        Show().Forget("Opening an offer");
        RunUntil(() => popup is { SceneObject.IsActiveInScene: true });
        Run(2f);
        return popup is MultiOfferPopup offer
            ? offer.storeMultiOfferItems.Single(piece => piece.SceneObject.IsActive && piece.StoreItemId == id).clickButton!
            : ((CommercialPopup)popup!).buy!;

        async Task Show()
        {
            popup = item is MultiOfferItem section
                ? await Managers.Features.Get<MultiOffersManager>().Render(section) : await Managers.Features.Get<OffersManager>().Render(item);
            await Router.popUps.Open(popup!);
        }
    }

    /// <summary>Presses the item's button, and answers the confirmation.</summary>
    public void Press(string id, bool saysYes = true, int times = 1)
    {
        StoreItem item = Find(id)!;
        Page.scrollRect.ScrollTo(item);
        Run(0.5f);
        Press(item.clickButton!);
        for (int i = 1; i < times; i++)
            item.clickButton!.Click();
        Release();

        Run(0.5f);
        if (Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().FirstOrDefault() is { } question)
            Click(saysYes ? question.finalFinishButton : question.closeFinishNowButton);
    }

    /// <summary>Opens all presents and closes all popups, until the player can press everything again.</summary>
    public void RunToEnd()
    {
        RunUntil(() =>
        {
            if (Router.popUps.OpenPopups.Any(popup => popup.id == "loading"))
                return false;

            if (Router.popUps.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActive) is { } popup)
            {
                Run(0.5f);
                if ((popup is InsufficientFundsPopUp ? popup.close : popup.SceneObject.GetAllBelow<Button>().LastOrDefault(CanClick)) is { } button)
                    Click(button);
                Run(0.5f);
            }

            return Shop.IsIdle && Router.popUps.OpenPopups.Count == 0 && !Managers.UiEvents.IsBlocked;
        }, 120f);
        Run(3f);
        Assert.True(Page.canvasGroup.IsInteractable);
    }
}
