using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Everything on the screen over the board: buttons, menus, the map and popups.</summary>
[Asset("hud", Label = "Gallery")]
internal sealed class HudLayout : CanvasLayout<Router>
{
    private const float MARGIN = 32f;

    /// <summary>Room for the countdown below the energy, whether it runs or not.</summary>
    private const float COUNTDOWN = 48f;

    protected override void Build(Rect screen, Router router)
    {
        screen.Fill().Tagged("CanvasRouter");
        CanvasGroup controls = router.controls = screen.Area().Fill().With<CanvasGroup>();
        controls.With<TimeTurns>();
        Pager pages = controls.Pages().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        router.menuTabs = controls.Add(new MenuTabsLayout(pages));
        router.topPanel = controls.Add(new TopPanelLayout()).At(Spot.TopLeft, MARGIN, MARGIN);

        MenuTab game = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        pages.StartingPage = router.menuTabs.tabs.IndexOf(game);
        AddControls(game.canvasGroup!.Rect, router);
        router.islandPage = router.Find<IslandPage>("islandPage")!;

        router.mainMenu = controls.Add(new MainMenuLayout());
        router.islandsMap = screen.Add(new IslandsMapLayout(controls));
        router.popUps = screen.Area().Fill().With<Popups>();
        router.FindEvents(MenuTabConstants.GAME_TAB_NAME).With<EarlyChoice>().router = router;
        router.prizeGranter = screen.Add(new PrizeGranterLayout(router.topPanel, router.steps));
        router.prizeGranter.Add(Currencies.LITE_STEPS, "lightSteps", "lightStep", router.steps);
        router.prizeGranter.AddBasket(
            router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.picture!, [CardArrivals.CARDS, CardArrivals.CHASE_CARDS],
            picture: "cardBack");
        router.prizeGranter.FindGrantablePrize(Currencies.STEPS)!.tab = game;
        router.islandPage.islandPlayerCard.LeadsTo(() => router.GoTo(MenuTabConstants.CHARACTERS_TAB_NAME));
    }

    /// <summary>Adds the buttons and counters that are within reach of the thumbs.</summary>
    private static void AddControls(Rect page, Router router)
    {
        Rect energy = page.Column(gap: 4f).At(Spot.BottomRight, MARGIN, MARGIN + COUNTDOWN);
        router.buildButton = energy.Add(new BuildButtonLayout());
        router.steps = energy.Add(new CounterLayout("step", BuildButtonLayout.SIZE));
        Label time = energy.Text("", Look.Caption).At(Spot.Bottom, y: -COUNTDOWN).Hidden();
        router.stepsTimer = time.With<Timer>();
        router.stepsTimer.text = time;
        (router.stepsTimer.localTemplate, router.stepsTimer.isBrief) = ("more in {0}", true);

        router.betButton = page.Add(new BetButtonLayout()).At(Spot.BottomRight, MARGIN + BuildButtonLayout.SIZE + 24f, MARGIN + 130f);
        router.facebookBadge = page.Add(new StickerLayout("friends")).At(Place.Left1).Hidden();
        router.autoPlayBar = page.Add(new AutoPlayBarLayout()).At(Spot.BottomLeft, MARGIN, MARGIN + 150f).Hidden();

        router.exitLiteModeBadge = page.Add(new ExitLiteModeLayout()).At(Place.Left1).Hidden();
        Image kind = router.steps.picture!.SceneObject.Get<Image>()!;
        router.buildButton.OnLiteModeStarted.Add(() => Show("lightStep", prizes: null));
        router.buildButton.OnLiteModeEnded.Add(() => Show("step", router.steps));

        // Buildings bring ordinary energy, which isn't added to the light steps.
        void Show(string picture, Counter? prizes)
        {
            kind.Picture = kind.Host.Assets.GetPicture(picture);
            router.prizeGranter.FindGrantablePrize(Currencies.STEPS)!.counter = prizes;
        }
    }
}
