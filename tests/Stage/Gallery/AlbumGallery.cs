using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The album's page between the balances and the menu, as the player sees it after opening it.</summary>
internal abstract class AlbumGallery(Func<CollectionPage, Task> show) : CanvasLayout<KitMoment>
{
    private static readonly (int Owned, int New)[] progress = [(9, 0), (9, 0), (7, 2), (6, 0), (5, 1), (5, 0), (3, 0), (1, 0), (0, 0)];

    protected override void Build(Rect root, KitMoment moment)
    {
        Pager pages = root.Fill().Pages().Hidden();
        Rect controls = root.Area().Fill();
        CollectionPage page = controls.Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT)).Add(new CollectionPageLayout());
        TopPanel top = controls.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        controls.RoundButton(Look.Menu, MainMenuLayout.BUTTON_SIZE).At(Spot.TopRight, 24f, 28f);
        controls.Add(new MenuTabsLayout(pages));
        moment.show = async () =>
        {
            top.Init(new Dictionary<string, long> { ["CN"] = 184_300, ["GM"] = 120, ["XP"] = 48, ["SH"] = 2 });
            await show(page);
        };
    }

    /// <param name="chase">The number of the player's cards of the chase.</param>
    protected static async Task Fill(CollectionPage page, bool hasChase = true, int chase = 3)
    {
        List<Dictionary<string, object?>> sets = [.. progress.Select((set, index) => SampleAlbum.Set(index + 1, set.Owned, set.New))];
        if (hasChase)
            sets.Add(SampleAlbum.Set(10, chase, newCards: 1));
        DateTime now = page.Clock.Provider.GetLocalNow().DateTime;
        page.RenderCollectionPage(now.AddDays(23).AddHours(4), new Dictionary<string, object?> { ["GM"] = 500L, ["ST"] = 900L });
        await page.Render(new CollectionPageData(
            SampleAlbum.Collection(sets), new Dictionary<string, object?> { ["GM"] = 500L, ["ST"] = 900L }, [],
            hasChase ? new CollectionPageMidChaseData(true, false, true, chase == 9, chase == 9, now.AddDays(2).AddHours(3), [], 4) : null));
        await page.GaeBar.Render(
            new Dictionary<string, object?>
            {
                ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 81L },
                ["prizes"] = new Dictionary<string, object?> { ["GM"] = 100L, ["ST"] = 400L },
                ["milestonesPrize"] = new List<MilestoneBarData>
                {
                    new(10, new Dictionary<string, object?> { ["CN"] = 18_000L, ["ST"] = 120L }),
                    new(25, new Dictionary<string, object?> { ["ST"] = 200L, ["GM"] = 20L }),
                    new(45, new Dictionary<string, object?> { ["CN"] = 36_000L, ["ST"] = 280L }),
                    new(65, new Dictionary<string, object?> { ["CN"] = 43_000L, ["ST"] = 300L, ["GM"] = 20L }),
                },
            }, 45, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
        await page.Clock.Delay(2f);
    }
}

[Asset("album", Label = "Gallery")]
internal sealed class RunningAlbum() : AlbumGallery(page => Fill(page));

[Asset("albumWithoutChase", Label = "Gallery")]
internal sealed class AlbumWithoutChase() : AlbumGallery(page => Fill(page, hasChase: false));

/// <summary>A full set of a chase, and a joker that the player has kept.</summary>
[Asset("albumFullChase", Label = "Gallery")]
internal sealed class AlbumWithFullChase() : AlbumGallery(async page =>
{
    page.ShowJoker(isThere: true);
    await Fill(page, chase: 9);
    page.midChaseSetsHolder.infoButton.Click();
});

[Asset("albumSet", Label = "Gallery")]
internal sealed class OpenSet() : AlbumGallery(async page =>
{
    await Fill(page);
    await page.cardsView.Render(SampleAlbum.Set(6, 7, newCards: 1), isPopup: false);
    page.ActivateClickSet();
    await page.Clock.Delay(1f);
});

/// <summary>A set with more cards than usual, because the server decides on their number.</summary>
[Asset("albumLargeSet", Label = "Gallery")]
internal sealed class OpenLargeSet() : AlbumGallery(async page =>
{
    await Fill(page);
    Dictionary<string, object?> set = SampleAlbum.Set(6, 9);
    ((List<Dictionary<string, object?>>)set["cards"]!).AddRange(Enumerable.Range(1, 3).Select(place => SampleAlbum.Card(7, place)));
    await page.cardsView.Render(set, isPopup: false);
    page.ActivateClickSet();
    await page.Clock.Delay(1f);
});

/// <summary>A set of a chase, with a joker among its cards, and with pictures from the content.</summary>
[Asset("albumChaseSet", Label = "Gallery")]
internal sealed class OpenChaseSet() : AlbumGallery(async page =>
{
    await Fill(page);
    Dictionary<string, object?> set = SampleAlbum.Set(10, 7, newCards: 1);
    var cards = (List<Dictionary<string, object?>>)set["cards"]!;
    foreach (Dictionary<string, object?> card in cards)
        ((List<Dictionary<string, object?>>)card["dynamicImages"]!).Add(SamplePictures.One("card_background", "skyEvening"));
    cards[1] = new(cards[1])
    {
        ["name"] = "Joker",
        ["isConsumable"] = true,
        ["isMidChase"] = false,
        ["dynamicImages"] = SamplePictures.Only("card_image", "joker")
    };
    set["dynamicImages"] = SamplePictures.Only("set_image", "cake");
    await page.midChaseCardsView.Render(set, isPopup: false);
    page.ActivateMidChaseClickSet();
    await page.Clock.Delay(1f);
});

[Asset("albumSoon", Label = "Gallery")]
internal sealed class AlbumSoon() : AlbumGallery(async page =>
{
    page.RenderPreReleaseTimer(page.Clock.Provider.GetLocalNow().DateTime.AddHours(5));
    page.EventWillStartSoon.Raise();
    await page.Render(new CollectionPageData(
        SampleAlbum.Collection(Enumerable.Range(1, 9).Select(number => SampleAlbum.Set(number, 0))), SampleAlbum.Prizes, [], null));
    await page.Clock.Delay(2f);
});
