namespace Kestrane.Ombrix;

/// <summary>A card of the album, in any width. Cards of a chase have a clock; a joker has a text instead of stars.</summary>
internal class CardItemLayout<TCard>(float width = CardLayout.WIDTH) : CanvasLayout<TCard> where TCard : CardItem, new()
{
    /// <summary>The window in the card's frame, at the card's full width.</summary>
    private const float WINDOW_WIDTH = 283f, WINDOW_HEIGHT = 261f, WINDOW_TOP = 23.5f;
    private const float SIGN = 92f, STARS = 262f;

    protected override void Build(Rect root, TCard item)
    {
        float scale = width / CardLayout.WIDTH;
        FramedCard card = item.card = root.Add(new CardLayout(width)).At(Spot.Middle);
        root.Sized(width, CardLayout.HEIGHT * scale);

        // A new card can have several copies, so the badge must not cover their number.
        card.isNew.At(Spot.TopLeft, -6f, -6f);

        Rect window = card.frame.Area().Sized(WINDOW_WIDTH * scale, WINDOW_HEIGHT * scale).At(Spot.Top, y: WINDOW_TOP * scale).Hidden();
        window.Transform.SiblingIndex = 0;
        window.With<Mask>().Shape = root.Host.Assets.GetPicture("cardBack");
        item.scenery = window.Image("white").Fill().PictureId("card_background");
        item.scenery.Picture = null;

        Image clock = card.front.Image("stopwatch").Sized(SIGN * scale, SIGN * scale).At(Spot.BottomLeft, -8f * scale, 96f * scale)
            .PictureId("chase_card_sign").Hidden();
        var stars = (Rect)card.stars[0].Rect.Parent!;
        Label anyCard = card.frame.Text("Any card", Look.Caption with { Size = MathF.Max(38f * scale, 26f) }).At(Spot.Top, y: STARS * scale).Hidden();
        item.OnMidChaseCard.Add(clock.Show);
        item.OnSeasonalCard.Add(clock.Hide);
        item.OnConsumableCard.Add(() => TellStars(areSeen: false));
        item.OnRegularCard.Add(() => TellStars(areSeen: true));

        Rect worth = card.front.Row(gap: 6f, padding: new(18f, 4f, 18f, 10f)).Background("chip").At(Spot.Middle, y: -20f * scale).PopsIn().Hidden();
        worth.Image("blueStar").Sized(76f * scale, 76f * scale);
        item.duplicateAmountText = worth.Text("", Look.Number with { Size = 70f * scale });
        item.onDuplicatedCardGiven.Add(worth.PopIn);
        item.OnStarsLeave.Add(worth.PopOut);
        item.OnRendered.Add(worth.Hide);

        void TellStars(bool areSeen)
        {
            stars.SceneObject.SetActive(areSeen);
            anyCard.SceneObject.SetActive(!areSeen);
        }
    }
}
