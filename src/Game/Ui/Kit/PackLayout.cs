namespace Kestrane.Ombrix;

/// <summary>A bag of cards that is torn open along its upper edge. It is drawn over everything else.</summary>
/// <param name="sign">The picture in the bag's window.</param>
internal sealed class PackLayout(string bag = "packSmall", string sign = "sprout") : CanvasLayout<Pack>
{
    private const float WIDTH = 462f, HEIGHT = WIDTH * 286f / 220f;

    /// <summary>The distance from the top to the tear.</summary>
    private const float EDGE = HEIGHT * 0.15f;

    /// <summary>The picture's margin beside the bag.</summary>
    private const float SIDE = WIDTH * 10f / 220f;

    private static readonly Color window = new(255, 247, 226);

    protected override void Build(Rect root, Pack pack)
    {
        root.Fill().Shade();
        pack.table = root.Area().At(Spot.Middle);
        pack.bag = root.Area().Sized(WIDTH, HEIGHT).At(Spot.Middle, y: Pack.FAR);
        pack.bagGroup = pack.bag.With<CanvasGroup>();

        Image body = pack.body = pack.bag.Image(bag).Fill().PictureId("currency_sprite");
        (body.FillShape, body.FillAmount) = (FillShape.BottomToTop, 1f - EDGE / HEIGHT);

        // Covers the sprout that is part of the bag's picture.
        pack.window = body.Image("dot").Sized(WIDTH * 0.6f, WIDTH * 0.6f).At(Spot.Middle, y: HEIGHT * 0.031f);
        pack.window.Color = window;
        pack.window.Image(sign).Sized(WIDTH * 0.46f, WIDTH * 0.46f).At(Spot.Middle).KeepsAspect = true;
        pack.tear = pack.bag.Image("tear").Dock(Side.Top, 50f, new(SIDE, EDGE - 22f, SIDE));
        (pack.tear.FillShape, pack.tear.FillAmount) = (FillShape.LeftToRight, 0f);

        // The torn edge turns around its right end.
        pack.edge = pack.bag.Area();
        pack.edge.Pivot = new Vector2(1f, 0f);
        pack.edge.Dock(Side.Top, EDGE);
        pack.edge.Image(bag).Sized(WIDTH, HEIGHT).At(Spot.Top).PictureId("currency_sprite");
        pack.edge.With<Mask>();
        pack.edgeGroup = pack.edge.With<CanvasGroup>();

        pack.hand = pack.bag.Image("hand").Sized(130f, 130f).At(Spot.TopLeft).Hidden();
        var way = new Curve((0f, 0f), (0.15f, 0f), (0.75f, 0.9f), (1f, 0.9f));
        pack.hand.With<Animator>().State("Wipe", 1.5f).Loop()
            .Track(t => pack.hand.Rect.AnchoredPosition = new Vector2(WIDTH * t, -EDGE), way)
            .Track(t => pack.hand.Color = Color.White * t, new Curve((0f, 0f), (0.15f, 1f), (0.75f, 1f), (1f, 0f)));

        pack.touch = root.Button().Fill(Panels.BEYOND);
        pack.touch.OnClick.Add(pack.Hurry);
        (pack.rustle, pack.tearing) = (root.Sound("rustle"), root.Sound("tear"));
        (pack.rise, pack.turn) = (root.Sound("whoosh"), root.Sound("cardTurn"));
    }
}
