namespace Kestrane.Ombrix;

internal sealed class ItemPopUpLayout : CanvasLayout<ItemPopUp>
{
    public const float HEIGHT = 320f;
    private const float MARGIN = 32f;
    private const float PICTURE_SIZE = 190f;
    private const float BUTTON_WIDTH = 350f;
    private const float BUTTON_HEIGHT = 140f;
    private const float POSTCARD_HEIGHT = 90f;

    /// <summary>The width of the text between the picture and the buttons.</summary>
    private const float WORDS_WIDTH = 320f;
    private const float FACE_SIZE = 92f;
    private const float BOOST_BADGE_SIZE = 96f;

    protected override void Build(Rect root, ItemPopUp panel)
    {
        root.Dock(Side.Bottom, HEIGHT, new(MARGIN, 0f, MARGIN, MARGIN)).Background("panel").PopsIn().Hidden();

        Rect frame = root.Card(PICTURE_SIZE + 30f, PICTURE_SIZE + 30f).At(Spot.Left, x: 44f);
        panel.image = frame.Image("gift").Sized(PICTURE_SIZE, PICTURE_SIZE);
        panel.image.KeepsAspect = true;

        Rect words = root.Column(gap: 14f, align: Spot.Left).At(Spot.Left, x: 44f + PICTURE_SIZE + 60f);
        panel.title = words.Text("", Look.Strong with { Size = 48f, Align = Spot.Left }).Sized(WORDS_WIDTH);
        panel.prizePanel = words.Add(new BuildingRewardsLayout(WORDS_WIDTH));
        panel.timePlace = words.Row(gap: 8f);
        panel.timePlace.Image("clock").Sized(44f, 44f);
        panel.time = panel.timePlace.Text("", Look.Strong with { Size = 36f });
        panel.progressBar = words.Bar(width: WORDS_WIDTH).Hidden();
        panel.remainingtime = panel.progressBar.Text("", Look.Number with { Size = 40f }).At(Spot.Middle, y: 2f);
        panel.attacker = AddAttacker(words);

        Rect ways = root.Column(gap: 10f).At(Spot.Right, x: 44f, y: 10f);
        Rect buttons = ways.Area().Sized(BUTTON_WIDTH, BUTTON_HEIGHT);
        panel.buyButton = buttons.Button("", Look.Green).Fill();
        panel.finishButton = buttons.Button("", Look.Green).Fill();
        panel.repairButton = buttons.Button("", Look.Green).Fill();
        Rect cost = buttons.Area().Fill(18f).Row(gap: 8f).At(Spot.Middle, y: 6f);
        panel.currency = cost.Image(Currencies.COINS).Sized(68f, 68f);
        panel.currency.IgnoresPresses = true;
        Rect prices = cost.Column(gap: -10f);
        panel.originalPrice = prices.Text("", Look.Number with { Size = 36f });
        panel.originalPrice.StrikeOut();
        panel.price = prices.Text("", Look.Number with { Size = 54f });
        panel.saleRibbon = buttons.Image("badge").Sized(112f, 68f).At(Spot.TopLeft, -14f, -42f).Breathes().Hidden();
        panel.saleRibbon.IgnoresPresses = true;
        panel.saleText = panel.saleRibbon.Text("", Look.Count);

        (panel.postcardButton, panel.postcardText, panel.postcardPicture) = AddPostcard(ways, "Free");
        (panel.boostButton, panel.boostText, _) = AddPostcard(ways, "Faster");
        panel.boostBadge = frame.Image("badge").Sized(BOOST_BADGE_SIZE, BOOST_BADGE_SIZE).At(Spot.TopRight, -22f, -22f).Breathes().Hidden();
        panel.boostSpeed = panel.boostBadge.Text("", Look.Count with { Size = 44f });

        panel.closeButton = root.RoundButton(Look.Cross, 96f).At(Spot.TopRight, -12f, -28f);
        panel.OnAvailableItem.Add(isAffordable => Show(panel.buyButton, isAffordable ? Look.Green : Look.Grey));
        panel.OnBuildingItem.Add(isAffordable => Show(panel.finishButton, isAffordable ? Look.Green : Look.Grey));
        panel.OnBrokenItem.Add(isAffordable => Show(panel.repairButton, isAffordable ? Look.Green : Look.Grey));
    }

    /// <summary>Adds a button that pays with a neighbour's postcard.</summary>
    private static (Button Button, Label Text, Image Picture) AddPostcard(Rect ways, string text)
    {
        Button button = ways.Button("", Look.Blue).Sized(BUTTON_WIDTH, POSTCARD_HEIGHT).Hidden();
        Rect card = button.Row(gap: 12f).At(Spot.Middle, y: 4f);
        Image picture = card.Image("invite").Sized(56f, 56f);
        picture.IgnoresPresses = true;
        return (button, card.Text(text, Look.Number with { Size = 44f }), picture);
    }

    private static NamePlate AddAttacker(Rect words)
    {
        Rect row = words.Row(gap: 12f).Hidden();
        NamePlate plate = row.With<NamePlate>();
        plate.face = row.Face(FACE_SIZE);
        Rect about = row.Column(align: Spot.Left);
        plate.name = about.Text("", Look.Strong with { Size = 34f, Align = Spot.Left });
        plate.line = about.Text("", Look.Small);
        plate.longestName = WORDS_WIDTH - FACE_SIZE - 12f;
        return plate;
    }

    /// <summary>Changes only the picture: a button that can't be paid can still be pressed, and tells what is missing.</summary>
    private static void Show(Button button, ButtonStyle style) =>
        button.SceneObject.Get<Image>()?.Picture = button.Host.Assets.GetPicture(style.Picture);
}
