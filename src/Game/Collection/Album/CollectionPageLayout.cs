/*
 * Builds the album page from top to bottom and connects its looks to the page's events. Build
 * stores the elements that it creates in the fields of CollectionPage and of its holders, while
 * the closures subscribed here show, hide and animate them when the page raises an event. Elements
 * added to the column scroll with the album and stand in the order of the calls. Those added to
 * the root, such as the tooltip and the card views, stay outside the scrolled content.
 */
namespace Kestrane.Ombrix;

/// <summary>The album's page: the prize for the full album on top, then the sets of the chase, then the album's own.</summary>
[Asset("collectionPage")]
internal sealed class CollectionPageLayout : CanvasLayout<CollectionPage>
{
    /// <summary>The scrolled area ends below the balances.</summary>
    private const float TOP = 130f;
    private const float WIDTH = 1016f;

    /// <summary>The gap between two sets, and the height of a shelf that is seen below them.</summary>
    private const float GAP = 16f, SHELF = 18f;

    private static readonly string[] strewn = ["Cards/card_6_3", "Cards/card_2_1", "Cards/card_8_3", "Cards/card_9_1"];

    protected override void Build(Rect root, CollectionPage page)
    {
        root.Fill();
        // The negative inset stretches the paper past the root's lower edge by the height of the
        // menu's tabs, so that the background goes on behind them.
        Rect paper = root.Area().Fill(new(Bottom: -MenuTabsLayout.HEIGHT));
        paper.With<Mask>();
        paper.With<Curtain>();
        paper.Page("Medium", strewn);

        page.scroller = root.Scroll().Fill(new(Top: TOP));
        // The local column and page.album are the same element, so hiding the album also hides the
        // countdown, the top panel, the offers and the sets in it.
        Rect column = page.album = page.scroller.Content.Column(gap: 18f, padding: new(0f, 20f, 0f, 24f));
        Rect soon = AddCountdown(column, page);
        page.collectionTopPanel = column.Add(new CollectionTopPanelLayout(page)).Sized(WIDTH, 204f);
        Rect offers = column.Row(gap: 20f);
        page.bannerStickerContainer = offers.Row(gap: 20f).With<StickerContainer>();
        page.stickerContainer = offers.Row(gap: 20f).With<StickerContainer>();
        // Both containers share one template. NoBadgeToRender, connected below, hides the banner's
        // container and leaves the other as it is.
        page.bannerStickerContainer.template = page.stickerContainer.template = new StickerLayout(plate: "stickerOrange");
        page.NoBadgeToRender.Add(page.bannerStickerContainer.Hide);

        page.jokerButton = column.Button("Pick a card for your joker!", Look.Green).Sized(800f, 112f).Hidden();
        page.jokerButton.Image("joker").Sized(132f, 132f).At(Spot.Left, -44f, 4f).Stirs();
        page.midChaseSetsHolder = column.Add(new MidChaseSetsLayout()).Hidden();
        // The gap between lines is 16 + 18 = 34, which leaves room for the shelf that sticks out
        // below each line of sets.
        Rect grid = column.Grid(SeasonalSetsHolder.ON_A_SHELF, GAP, lineGap: GAP + SHELF);
        page.seasonalSetsHolder = grid.With<SeasonalSetsHolder>();
        (page.seasonalSetsHolder.gridTransform, page.seasonalSetsHolder.setTemplate) = (grid, new SetTileLayout());
        // SeasonalSetsHolder calls this for the sets 0, 3, 6 and so on as they are created, so it
        // has to be assigned before the first set is.
        page.seasonalSetsHolder.addShelf = AddShelf;

        AddStates(root, page, column, soon);
        page.midChaseTooltipHolder = AddTooltip(root);
        page.OnShowMidChaseTooltip.Add(page.midChaseTooltipHolder.PopIn);
        page.OnHideMidChaseTooltip.Add(page.midChaseTooltipHolder.PopOut);
        page.cardsView = root.Add(new CardsViewLayout()).Hidden();
        page.midChaseCardsView = root.Add(new CardsViewLayout()).Hidden();
        page.OnClickOnSet.Add(page.cardsView.Show);
        page.OnClickOnMidChaseSet.Add(page.midChaseCardsView.Show);
    }

    /// <summary>The shelf lies behind the sets that stand on it, and is as long as the page, however few they are.</summary>
    private static void AddShelf(SetOfCollection first)
    {
        // The shelf is a child of the first set in its line and moves with it. It is 1016 + 24 =
        // 1040 wide and starts 12 to the left, so it sticks out by 12 at both ends of the page.
        // Sibling index 0 puts it behind the set's other children, and it lets presses through.
        Image shelf = first.Image("shelf").Sized(WIDTH + 24f, 44f).At(Spot.BottomLeft, -12f, -SHELF - 8f);
        (shelf.IgnoresPresses, shelf.Transform.SiblingIndex) = (true, 0);
    }

    /// <summary>The countdown to the album's start, above the sets, which the player can already look at.</summary>
    private static Rect AddCountdown(Rect album, CollectionPage page)
    {
        // Part of the album's column, but hidden until ShowAlbum is called with isSoon.
        Rect soon = album.Column(gap: 14f, padding: new(0f, 24f, 0f, 10f)).Sized(WIDTH).Hidden();
        soon.Text("A new album is on its way", Look.Title).Sized(860f);
        page.timeLeftCounter = soon.Area().Sized(400f, 90f).Countdown(isWait: true).At(Spot.Middle);
        page.timeLeftCounter.SetScale(1.5f);
        return soon;
    }

    /// <summary>The messages for times without an album.</summary>
    private static void AddStates(Rect root, CollectionPage page, Rect album, Rect soon)
    {
        Rect none = root.Column(gap: 36f).At(Spot.Middle, y: -40f).Hidden();
        none.Hero("collection", 420f).PictureId("album_image");
        Label words = none.Text("", Look.Title).Sized(860f);

        page.UnavailableEvent.Add(() => Tell("There is no album right now"));
        // The level is read when the event is raised, not when the page is built.
        page.OnLock.Add(() => Tell($"Your album opens on island {page.UnlockLevel}"));
        page.EventWillStartSoon.Add(() => ShowAlbum(isSoon: true));
        page.EventHasRecentlyFinished.Add(() => Tell("This album is over. The next one comes soon!"));
        page.OnUnlock.Add(() => ShowAlbum(isSoon: false));
        page.Available.Add(() => ShowAlbum(isSoon: false));

        // Tell and ShowAlbum are opposites: after either of them, just one of the message and the
        // album is shown.
        void Tell(string text)
        {
            words.Text = text;
            none.Show();
            album.Hide();
        }

        // The countdown and the top panel take turns above the sets: before the start there is no
        // progress or prize to show. Both are children of the album, so they are seen only once it
        // is shown too.
        void ShowAlbum(bool isSoon)
        {
            none.Hide();
            soon.SceneObject.SetActive(isSoon);
            page.collectionTopPanel.SceneObject.SetActive(!isSoon);
            album.Show();
        }
    }

    private static Rect AddTooltip(Rect root)
    {
        Rect bubble = root.Row(padding: new(36f, 24f, 36f, 36f)).Background("tooltip").At(Spot.Top, y: 790f).PopsIn().Hidden();
        bubble.Text("These cards are here for a short while only!", Look.Strong).Sized(620f);
        return bubble;
    }
}
