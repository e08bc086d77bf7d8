using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop;

/// <summary>The game with somebody who looks into the store.</summary>
internal sealed class PlayedStore(
    Action<PlayerSession>? prepare = null, Dictionary<string, string>? content = null, string? at = null,
    Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null, IReadOnlyList<Type>? addFeatures = null)
    : PlayedBoard(prepare, content: content, at: at, wrapTransport: wrapTransport, addFeatures: addFeatures)
{
    public StorePage Page => Find<StorePage>();
    public ShopManager Shop => Managers.Features.Get<ShopManager>();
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

    public StoreItem Item(string id) => Page.storeSections.SelectMany(section => section.storeItems).First(item => item.StoreItemId == id);

    /// <summary>Presses its button. Who is asked whether to pay says yes, unless told otherwise.</summary>
    public void Press(string id, bool saysYes = true)
    {
        StoreItem item = Item(id);
        Page.scrollRect.ScrollTo(item);
        Run(0.5f);
        Click(item.clickButton!);
        Run(0.5f);
        if (Router.popUps.OpenPopups.OfType<ConfirmationItemPopUp>().FirstOrDefault() is { } question)
            Click(saysYes ? question.finalFinishButton : question.closeFinishNowButton);
    }

    /// <summary>Everything can be pressed again.</summary>
    public void RunToEnd()
    {
        RunUntil(() => Shop.IsIdle);
        CloseNews();
        Run(3f);
        Assert.Empty(Router.popUps.OpenPopups);
        Assert.True(Page.canvasGroup.IsInteractable);
        Assert.False(Managers.UiEvents.IsBlocked);
    }
}
