using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The store's page for a player of level 10.</summary>
internal abstract class StoreGallery(float scrolled = 0f, bool isGiftTaken = false) : CanvasLayout<StoreMoment>
{
    protected override void Build(Rect root, StoreMoment moment)
    {
        (moment.scrolled, moment.isGiftTaken) = (scrolled, isGiftTaken);
        Pager pages = root.Fill().Pages().Hidden();
        moment.page = root.Area().Fill().Add(new StorePageLayout());
        moment.balances = root.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        root.RoundButton(Look.Menu, MainMenuLayout.BUTTON_SIZE).At(Spot.TopRight, 24f, 28f);
        moment.tabs = root.Add(new MenuTabsLayout(pages));
    }
}

[Asset("storeFromTop", Label = "Gallery")]
internal sealed class StoreFromTop : StoreGallery;

[Asset("storeFromBelow", Label = "Gallery")]
internal sealed class StoreFromBelow() : StoreGallery(scrolled: 1f, isGiftTaken: true);

[Asset("storeFromMiddle", Label = "Gallery")]
internal sealed class StoreFromMiddle() : StoreGallery(scrolled: 0.5f);

[Asset("storeGiftTaken", Label = "Gallery")]
internal sealed class StoreGiftTaken() : StoreGallery(isGiftTaken: true);
