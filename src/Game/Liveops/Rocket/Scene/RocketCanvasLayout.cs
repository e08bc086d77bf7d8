/*
 * Builds the object tree for the rocket scene and fills the fields that RocketCanvas animates.
 * Build stacks the layers from back to front: the stage, the skip button, the flight's display,
 * the launch controls, the basket and the popups. Parts that belong to one moment of a round start
 * hidden, and the canvas shows them when their time comes. The order of the calls therefore
 * decides what is drawn on top and what receives a press.
 */
using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>The bar on top, and the controls in the same places as on the main board. In flight there is a number, and one large button.</summary>
internal sealed class RocketCanvasLayout : CanvasLayout<RocketCanvas>
{
    private const float MARGIN = 32f, BAR_WIDTH = 800f;
    private const float PRIZE_SIZE = 160f, PRIZE_PICTURE = 150f, PRIZE_WIDTH = 1000f, WORTH_WIDTH = 750f, HOPE_WIDTH = 420f, BASKET = 168f;

    private static readonly TextStyle prizeStyle = Look.BigNumber with { Size = PRIZE_SIZE, OutlineWidth = 11f, Outline = new Color(24, 22, 74) };
    private static readonly TextStyle takeStyle = Look.Orange.Text with { Size = 92f, OutlineWidth = 6f };

    protected override void Build(Rect screen, RocketCanvas canvas)
    {
        screen.Fill();
        canvas.stage = screen.SceneObject.Scene.Add(new RocketStageLayout()).Behind(canvas);
        // Lies beneath the flight's display, so that the cashout button isn't covered by it. Keep
        // shows it once the prize has landed, and Explode hides it.
        canvas.skip = screen.Area().Fill().Hidden().With<Button>();
        AddFlight(screen, canvas);

        // Groups what the canvas fades out and locks at launch. Whatever must stay visible in
        // flight belongs on the screen instead.
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        AddPad(canvas.controls, canvas);
        canvas.reset = screen.MainButton("Continue", Look.Green).At(Spot.Bottom, y: 108f).PopsIn().Hidden();
        // Added to the screen and not to the controls, so the basket doesn't fade with them.
        AddBasket(screen, canvas);
        // Added last, so that popups lie above everything else.
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }

    private static void AddFlight(Rect screen, RocketCanvas canvas)
    {
        canvas.ruler = screen.Add(new RulerLayout()).At(Spot.Left, 20f, -20f).Hidden();
        // HangUp sets this place again about the centre: -232 - 220 / 2 = -342. A new height is
        // followed there, but a new distance from the top must also be changed in RocketCanvas.
        Rect prize = canvas.prize = screen.Area().Sized(PRIZE_WIDTH, 220f).At(Spot.Top, y: 232f);
        canvas.light = prize.Image("glow").Sized(1500f, 760f).At(Spot.Middle);
        canvas.worth = AddWorth(prize, prizeStyle, PRIZE_PICTURE, digits: 7, WORTH_WIDTH).At(Spot.Middle);
        Rect told = prize.Column(gap: 14f).At(Spot.Top, y: 214f);
        canvas.height = told.Text("", Look.Number with { Size = 46f });
        // A child of the prize, so it travels along when the prize sails down or falls.
        Rect added = canvas.betPlace = told.Row(gap: 16f, padding: new(32f, 8f, 32f, 14f)).Background("chip").PopsIn().Hidden();
        canvas.betTitle = added.Text("", Look.Caption with { Color = Look.Gold });
        canvas.betWorth = AddWorth(added, Look.Number, 64f, digits: 5, WORTH_WIDTH / 2f);
        // Hidden until HangUp. UpdatePrizes and Drop take an inactive prize as the sign that it
        // hasn't been hung up yet.
        prize.Hide();

        // The light must let presses through, because a press anywhere skips the rest of the flight.
        canvas.light.IgnoresPresses = true;

        // Kept outside the prize, so it stays at the top while the player's own prize moves to the
        // pilot.
        Rect late = canvas.couldHaveWon = screen.Row(gap: 12f, padding: new(36f, 10f, 36f, 16f)).Background("chip")
            .At(Spot.Top, y: 96f).PopsIn().Hidden();
        late.Image("rocket").Sized(84f, 84f);
        late.Text("Could have been", Look.Caption);
        canvas.couldHaveWonWorth = AddWorth(late, Look.Number, 64f, digits: 5, WORTH_WIDTH / 2f);

        // The place pops in and out while the button inside it breathes, so the two animations
        // work on different rects.
        canvas.cashoutPlace = screen.Area().Sized(620f, 190f).At(Spot.Bottom, y: 88f).PopsIn().Hidden();
        canvas.cashout = canvas.cashoutPlace.Button("Take it!", Look.Orange with { Text = takeStyle }).Fill().Breathes();
        // Replayed with each new value before a cashout. Its pitch doubles every 12 seconds: 1 at
        // second 12, and 2 from second 24 on.
        canvas.tone = screen.Sound("climb");
        canvas.taken = screen.Sound("taken");
    }

    /// <summary>Adds the controls for the launch, in the same places as on the main board.</summary>
    private static void AddPad(Component pad, RocketCanvas canvas)
    {
        canvas.gaeBar = pad.Add(new GaeBarLayout("Rocket", "medal", BAR_WIDTH, isFlat: false)).At(Spot.TopLeft, 20f, 12f);
        // A button without a picture, laid over the bar to make it pressable, so it must keep the
        // bar's width and corner.
        canvas.barInfo = pad.Area().Sized(BAR_WIDTH, 180f).At(Spot.TopLeft, 20f, 8f).With<Button>();
        canvas.back = pad.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 24f, 28f);
        canvas.LeaveEarlyBy(canvas.back);
        canvas.info = pad.RoundButton(Look.Info, 96f).At(Spot.TopRight, 30f, 152f);
        canvas.countdown = pad.Countdown().At(Spot.TopLeft, 40f, 206f);

        Rect thumb = pad.Column(gap: 8f).At(Spot.BottomRight, MARGIN, MARGIN);
        canvas.launch = thumb.Add(new ActionButtonLayout("rocket", "LAUNCH"));
        canvas.rocketsCounter = thumb.Add(new CounterLayout(ROCKETS, ActionButtonLayout.SIZE, pictureId: "currency_sprite"));
        // Stands to the left of the launch button: the margin, that button's width and a gap of
        // 24.
        canvas.betButton = pad.Add(new BetButtonLayout()).At(Spot.BottomRight, MARGIN + ActionButtonLayout.SIZE + 24f, MARGIN + 100f);

        Rect hope = pad.Row(gap: 12f, padding: new(20f, 10f, 44f, 16f)).Background("chip").At(Spot.BottomLeft, MARGIN, MARGIN);
        hope.Image("stopwatch").Sized(104f, 104f);
        Rect words = hope.Column(align: Spot.Left);
        canvas.hopeTime = words.Text("", Look.Caption with { Color = Look.Gold, Size = 34f });
        canvas.hope = AddWorth(words, Look.Number with { Size = 58f }, 60f, digits: 4, HOPE_WIDTH);
    }

    private static WorthRow AddWorth(Rect parent, TextStyle style, float pictureSize, int digits, float widest)
    {
        // The gap grows with the picture: a tenth of its size, so 15 for a picture of 150.
        WorthRow worth = parent.Row(gap: pictureSize * 0.1f).With<WorthRow>();
        (worth.style, worth.pictureSize, worth.digits, worth.widest) = (style, pictureSize, digits, widest);
        return worth;
    }

    /// <summary>Adds the basket to which all prizes fly.</summary>
    private static void AddBasket(Rect screen, RocketCanvas canvas)
    {
        canvas.basket = screen.Image("coins").Sized(BASKET, BASKET).At(Spot.BottomLeft, MARGIN + 40f, 206f).PopsIn().Hidden();
        PrizeGranter granter = canvas.prizeGranter = screen.Area().Fill().With<PrizeGranter>();
        granter.prizeUi = granter.With<PrizeUi>();
        // Covers the usual currencies. RocketCanvas.Render later adds those of the event for which
        // the granter finds no place yet.
        granter.AddBasket(canvas.basket, [COINS, STEPS, GEMS, ROCKETS]);
    }
}

/// <summary>
/// The same id as RocketVisit.SceneId; the two must change together.
/// </summary>
[Asset("Vezid_Azozo_Scene")]
internal sealed class RocketSceneLayout() : EventSceneLayout<RocketCanvas>(new RocketCanvasLayout(), typeof(RocketForms));
