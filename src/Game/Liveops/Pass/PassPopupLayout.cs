namespace Kestrane.Ombrix;

[Asset("season_pass")]
internal sealed class PassPopupLayout : CanvasLayout<PassPopup>
{
    private const float HEAD = 350f, FOOT = 216f;

    /// <summary>The boards cover the ends of the scrolled list by this much.</summary>
    private const float OVERLAP = 30f;

    /// <summary>How far the boards reach above and below the window.</summary>
    private const float BEYOND = 120f;
    private const float GROUND = 190f, BANK = 436f;

    protected override void Build(Rect root, PassPopup popup)
    {
        popup.id = "season_pass";
        popup.ComesAndGoes(0.15f);
        root.Fill().WholePage("Pass", "sprout", "clover");
        popup.scroll = root.Scroll().Fill(new(0f, HEAD - OVERLAP, 0f, FOOT - OVERLAP));
        Rect content = popup.scroll.Content.Area().Sized(1080f, GROUND + BANK);

        // The honey pot saves everything that the player earns after the last leaf.
        popup.bank = content.Add(new BankProgressLayout()).At(Spot.Top, y: 110f);
        Rect field = content.Area().At(Spot.Bottom, y: GROUND);
        popup.plant = leaves =>
        {
            content.Sized(1080f, GROUND + leaves * Vine.PITCH + BANK);
            return field.Add(new VineLayout(leaves)).At(Spot.Bottom);
        };
        content.Image("vinePot").At(Spot.Bottom, y: 10f).PictureId("vine_pot");
        AddFoot(root, popup);
        AddHead(root, popup);
    }

    private static void AddHead(Rect root, PassPopup popup)
    {
        root.Image("panel").Dock(Side.Top, HEAD + BEYOND, new(Panels.BEYOND, -BEYOND, Panels.BEYOND));
        Rect head = root.Area().Dock(Side.Top, HEAD);
        head.Banner("Mint vine", "ribbonPass", 620f).At(Spot.Top, y: 14f);
        popup.time = head.Countdown().At(Spot.TopLeft, 32f, 44f);
        popup.time.isBrief = true;
        popup.next = head.Add(new PrizeBarLayout("Green", sign: "sprout", width: 760f)).At(Spot.Top, y: 152f);
        Image sign = popup.next.amountCounter.picture!.SceneObject.Get<Image>()!.PictureId("vine_sign");
        popup.nextLeaf = sign.Text("", Look.Number with { Size = 42f }).At(Spot.Bottom, y: 2f);
        popup.complete =
        [
            sign.Image("tick").Sized(62f, 62f).At(Spot.Bottom, y: -2f).Hidden(),
            popup.next.prize!.Transform.Parent!.Image("tick").Sized(84f, 84f).At(Spot.Middle).Hidden(),
        ];
        Tag(head, "Free", "buttonGreen").At(Spot.Bottom, -354f, -52f);
        Tag(head, "Gold", "buttonOrange").At(Spot.Bottom, 354f, -52f);
        popup.infoButton = head.RoundButton(Look.Info, 96f).At(Spot.TopRight, 34f, 178f);
        popup.close = head.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 28f, 24f);
    }

    private static Image Tag(Rect head, string text, string picture)
    {
        Image tag = head.Image(picture).Sized(220f, 76f);
        tag.Text(text, Look.HeadingOnColor with { Size = 44f });
        return tag;
    }

    private static void AddFoot(Rect root, PassPopup popup)
    {
        Rect board = root.Area().Dock(Side.Bottom, FOOT);
        board.Image("panel").Fill(new(Panels.BEYOND, 0f, Panels.BEYOND, -BEYOND));
        Rect gold = board.Area().Sized(774f, FOOT).At(Spot.Top, 117f);
        popup.goldHint = gold.Text("", Look.Strong with { Align = Spot.Left }).Sized(360f, FOOT - 60f).At(Spot.Left);
        popup.activateButton = gold.MainButton("", Look.Orange).Sized(372f, 156f).At(Spot.Right).Breathes();
        Rect words = popup.activateButton.Column(gap: -6f).Fill(new(20f, 4f, 20f, 16f));
        words.Area().Sized(310f, 66f).Text("Go gold", Look.Orange.Text with { Size = 54f }).Fill();
        Rect price = words.Row(gap: 8f);
        (popup.goldPrice, popup.goldCurrency) = (price, price.Image(Currencies.GEMS).Sized(50f, 50f));
        popup.goldAmount = price.Text("", Look.Orange.Text with { Size = 44f });
        popup.goldMark = gold.Image("chestGoldOpen").Sized(210f, 210f).At(Spot.Right, 80f, 4f).PopsIn().Hidden();

        Rect foot = root.Area().Sized(1080f, FOOT).At(Spot.Bottom);
        popup.basket = foot.Add(new BasketLayout()).At(Spot.Middle, -401f, 30f);
    }
}
