namespace Kestrane.Ombrix;

/// <summary>The common parts of all offers: the merchant above the board, and the sea behind it.</summary>
internal static class Merchant
{
    private const float SEA = 2400f, WAVE = 240f, WAVE_SECONDS = 5f;
    private const float HINT = -860f, HINT_SECONDS = 3f;
    private const float ROCKING_SECONDS = 4f, ROCKING_DEGREES = 0.8f;

    /// <summary>The colours of the waves in front of the boat and behind it.</summary>
    public static readonly Color Near = Color.White, Far = new(150, 190, 225);

    public static Rect MerchantBoard(this Rect parent, float width, float height, out Label title, out Timer time)
    {
        Rect board = parent.Area().Sized(width, height);
        board.Image("raccoon").Sized(360f, 360f).At(Spot.Top, y: -362f).PictureId("merchant");
        board.Image("panel").Fill().PictureId("popup_panel");
        title = board.Ribbon("", "ribbonOffer");

        // The hands hold the ribbon, and stay behind its words: long ones need all of it.
        title.Transform.Parent!.Image("raccoonHands").At(Spot.Top, y: -22f).Transform.SiblingIndex = 0;
        time = board.Countdown().At(Spot.Top, y: 84f);
        return board;
    }

    /// <summary>The terms of sale, for offers that cost money.</summary>
    public static Label Terms(this Component parent)
    {
        Label terms = parent.Text("Our terms apply to what you buy for money.", Look.Caption).Sized(900f, 84f).Hidden();
        TextLinker link = terms.With<TextLinker>();
        (link.label, link._linkText, link._underlineLink, link._linkAddress) = (terms, "Our terms", true, "terms");
        link.OnRedirect.Add(PrizeTooltip.OnLink(terms.Host).Raise);
        return terms;
    }

    public static CurrencyBalances Balances(this Component parent)
    {
        CurrencyBalances balances = parent.Row(gap: 16f).Hidden().With<CurrencyBalances>();
        balances.add = code =>
        {
            Rect chip = balances.Chip();
            Image picture = chip.Image(code).Sized(56f, 56f);
            Counter counter = chip.With<Counter>();
            counter.text = chip.Text("", Look.Number);
            return (counter, picture);
        };
        return balances;
    }

    /// <summary>The close button at the board's corner. It is visible from the first frame on, while the board still moves in.</summary>
    public static Button WayOut(this Component root, float boardTop) =>
        root.RoundButton(Look.Cross).At(Spot.Middle, 434f, boardTop - 28f);

    /// <summary>Tells the player for a moment where to find more of a missing currency, or that a purchase has failed.</summary>
    /// <returns>An action that shows another text at the same place.</returns>
    public static Action<string> ShowsWhereMoreIs(this CommercialPopup popup, Component root, float y = HINT)
    {
        Rect hint = root.Row(gap: 16f, padding: new(40f, 20f, 40f, 24f)).Background("chip").At(Spot.Middle, y: y).PopsIn().Hidden();
        Image missing = hint.Image("gem").Sized(64f, 64f);
        Label words = hint.Text("", Look.Caption);
        int said = 0;

        // Only multi-offers can take several currencies, so only they name the missing one.
        popup.OnInsufficientFunds.Add(what => Tell(Shortages.Describe(what), popup is MultiOfferPopup ? what : ""));
        popup.OnPurchaseFailed.Add(() => Tell(Shortages.FAILED, currency: ""));
        return text => Tell(text, currency: "");

        void Tell(string text, string currency)
        {
            int number = ++said;
            words.Text = text;
            missing.SceneObject.SetActive(currency.Length > 0);
            if (currency.Length > 0)
                missing.ShowCurrency(currency, popup.FindImagesOf(currency));
            hint.PopIn();
            hint.Animate(HINT_SECONDS, t =>
            {
                if (t >= 1f && number == said)
                    hint.PopOut();
            }, Curve.Linear);
        }
    }

    /// <summary>Waves from a given height down to the lower edge of the window, whatever its size.</summary>
    public static Rect Waves(this Component parent, float top, float start, Color color)
    {
        Rect waves = parent.Area().Sized(SEA, 1600f).At(Spot.Middle);

        // The picture goes on at its ends, and very wide windows show three of it.
        for (int i = -1; i <= 1; i++)
        {
            Image part = waves.Image("waves").Sized(SEA, 1600f).At(Spot.Middle, i * SEA);
            (part.Color, part.IgnoresPresses) = (color, true);
        }

        Vector2 place = new(-WAVE, top - 800f);
        waves.With<Animator>().State("Rest", WAVE_SECONDS).Loop()
            .Track(t => waves.AnchoredPosition = place + new Vector2((t + start) * WAVE, 0f), Curve.Linear);
        return waves;
    }

    /// <summary>Lets an element rock on the water.</summary>
    public static T Rocks<T>(this T what, float height) where T : Component
    {
        Vector2 place = what.Rect.AnchoredPosition;
        what.With<Animator>().State("Rest", ROCKING_SECONDS).Loop().Track(t =>
        {
            what.Rect.AnchoredPosition = place with { Y = place.Y + height * MathF.Sin(t * MathF.Tau) };
            what.Transform.LocalAngles = new Vector3(0f, 0f, ROCKING_DEGREES * MathF.Cos(t * MathF.Tau));
        }, Curve.Linear);
        return what;
    }
}
