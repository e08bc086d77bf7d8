using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>The milestones on top, the controls in the same places as on the main board, and a basket for the prizes.</summary>
internal sealed class DiceCanvasLayout : CanvasLayout<DiceCanvas>
{
    private const float MARGIN = 32f, BAR_WIDTH = 800f, PLATE = 76f, CAKE = 108f, BASKET = 168f;
    private const int PLATES = 5;

    protected override void Build(Rect screen, DiceCanvas canvas)
    {
        screen.Fill();
        canvas.gamePlay = screen.SceneObject.Scene.Add(new DiceStageLayout()).Behind(canvas);
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        AddWay(canvas.controls, canvas);
        AddControls(screen, canvas);
        AddExit(screen, canvas);
        canvas.laterButtons = [canvas.exit, canvas.infoButton.With<CanvasGroup>(), canvas.betButton.With<CanvasGroup>()];
        AddFlights(screen, canvas);

        // The controls are locked until the piece has arrived.
        canvas.controls.IsInteractable = canvas.exit.IsInteractable = canvas.spinButton.isInteractable = false;
        canvas.ShowLaterButtons(DiceCanvas.PALE);
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }

    private static void AddWay(Component controls, DiceCanvas canvas)
    {
        canvas.gaeBar = controls.Add(new GaeBarLayout("Dice", DICE_BERRIES, BAR_WIDTH, isFlat: false)).At(Spot.TopLeft, 20f, 12f);
        Rect row = controls.Row(gap: 14f).At(Spot.TopLeft, 100f, 184f);
        canvas.milestones = row.With<DiceMilestonesHolder>();
        for (int i = 0; i < PLATES; i++)
            canvas.milestones.milestones.Add(row.Add(new DiceMilestoneLayout(PLATE)));
        canvas.milestones.grandPlate = row.PrizePlate(CAKE, out canvas.milestones.grandPrizeView);
        row.Image("buttonNext").Sized(PLATE, PLATE);

        Rect press = controls.Area().Sized(BAR_WIDTH, 300f).At(Spot.TopLeft, 20f, 8f);
        canvas.missionInfoButton = press.With<Button>();
        canvas.infoButton = controls.RoundButton(Look.Info, 96f).At(Spot.TopRight, 30f, 156f);
        canvas.betButton = controls.Add(new BetButtonLayout()).At(Spot.BottomRight, MARGIN + ActionButtonLayout.SIZE + 24f, MARGIN + 130f);
    }

    private static void AddControls(Rect screen, DiceCanvas canvas)
    {
        Rect right = screen.Column(gap: 4f).At(Spot.BottomRight, MARGIN, MARGIN);
        canvas.spinButton = right.Add(new DiceRollButtonLayout());
        canvas.tokensCounter = right.Add(new CounterLayout(DICE_THROWS, ActionButtonLayout.SIZE, pictureId: "currency_sprite"));

        canvas.basket = screen.Image(DICE_POINTS).Sized(BASKET, BASKET).At(Spot.BottomLeft, MARGIN, MARGIN + 64f).PictureId("basket");
        canvas.countdown = screen.Countdown().At(Spot.BottomLeft, MARGIN, MARGIN);
    }

    private static void AddExit(Rect screen, DiceCanvas canvas)
    {
        Rect place = screen.Area().Fill();
        canvas.exit = place.With<CanvasGroup>();
        canvas.backButton = place.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 24f, 28f);
        canvas.backButton.OnClick.Add(canvas.GoBack);
    }

    /// <summary>Throws fly to the button, everything else into the basket.</summary>
    private static void AddFlights(Rect screen, DiceCanvas canvas)
    {
        PrizeGranter granter = canvas.prizeGranter = screen.Area().Fill().With<PrizeGranter>();
        granter.prizeUi = granter.With<PrizeUi>();
        granter.Add(DICE_THROWS, "diceThrows", DICE_THROWS, canvas.tokensCounter);
        granter.AddBasket(canvas.basket, [COINS, STEPS, GEMS, ANIMAL_TOKENS], arrive: canvas.basket.Sound("count").Play);
    }
}
