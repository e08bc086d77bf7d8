namespace Kestrane.Ombrix;

internal sealed class CardLayout(float width = CardLayout.WIDTH) : CanvasLayout<FramedCard>
{
    public const float WIDTH = 330f, HEIGHT = 392f;

    /// <summary>Smaller names wouldn't be readable.</summary>
    private const float SMALLEST_NAME = 30f;

    private static readonly Color gold = new(255, 216, 92, 230);

    private readonly float scale = width / WIDTH;

    protected override void Build(Rect root, FramedCard card)
    {
        root.Sized(width, HEIGHT * scale);
        card.clickButton = root.With<Button>();
        card.shine = AddShine(root);
        card.front = root.Area().Fill();
        card.back = root.Image("cardBack").Fill().Hidden().Rect;
        card.back.Image("sprout").Sized(112f * scale, 112f * scale).At(Spot.Middle, y: 8f * scale);

        card.frame = card.front.Image("cardFrame1").Fill().Gleams();
        card.gleaming = card.frame.SceneObject.Get<RandomAnimationIntervals>()!;
        card.picture = card.frame.Image("unknown").Sized(196f * scale, 196f * scale).At(Spot.Top, y: 44f * scale);
        card.picture.KeepsAspect = true;
        float letters = MathF.Max(40f * scale, SMALLEST_NAME), side = letters > 40f * scale ? 2f : 20f * scale;
        card.nameStyle = Look.Number with { Size = letters, OutlineWidth = letters / 10f };
        card.name = card.frame.Text("", card.nameStyle).Dock(Side.Bottom, letters * 1.5f, new(side, 0f, side, 56f * scale - letters * 0.75f));
        card.name.IsOneLine = true;
        Rect stars = card.frame.Row(gap: -4f * scale).At(Spot.Top, y: 266f * scale);
        for (int i = 0; i < FramedCard.RAREST; i++)
            card.stars.Add(stars.Image("star").Sized(44f * scale, 44f * scale));

        // The badge keeps a readable size on small cards.
        float badge = MathF.Max(scale, 0.8f);
        Image several = card.front.Image("badge").Sized(76f * badge, 72f * badge).At(Spot.TopRight, -6f, -6f);
        card.count = several.Text("", Look.Count with { Size = 36f * badge });
        Image isNew = card.front.Image("badge").Sized(124f * badge, 70f * badge).At(Spot.TopRight, -6f, -6f);
        card.newsText = isNew.Text(FramedCard.NEW, Look.Count with { Size = 36f * badge });
        (card.several, card.isNew) = (several, isNew);
    }

    /// <summary>Light and sparks behind the rarest cards.</summary>
    private Rect AddShine(Rect root)
    {
        Rect shine = root.Area().Fill().Hidden();
        Image light = shine.Image("glow").Sized(860f * scale, 940f * scale).At(Spot.Middle).Breathes();
        (light.Color, light.IgnoresPresses) = (gold, true);
        Particles sparks = shine.Particles("spark", burst: 10);
        (sparks.Rate, sparks.Reach, sparks.Speed, sparks.Gravity) = (9f, new Vector3(170f, 190f, 0f) * scale, 40f, -60f);
        (sparks.Size, sparks.Colors, sparks.PlaysWhenShown) = (34f * scale, [Color.White, Look.Gold], true);
        return shine;
    }
}
