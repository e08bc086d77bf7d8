using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A set of cards on its page.</summary>
[Asset("kitCards", Label = "Gallery")]
internal sealed class KitCardsGallery : CanvasLayout<KitMoment>
{
    private static readonly (string Name, int Rarity, int Count)[] cards =
    [
        ("Toadstool", 1, 3), ("Chestnut", 1, 1), ("Maple leaf", 1, 0), ("Squirrel", 2, 1), ("Hedgehog", 2, 0), ("Owl", 3, 0), ("Deer", 3, 12),
        ("Fairy", 4, 1), ("Unicorn", 5, 1),
    ];

    public static CardFace Face(Component view, int index) => new(
        cards[index].Name, view.Host.Assets.GetPicture($"Cards/card_6_{index + 1}"), cards[index].Rarity, cards[index].Count, IsNew: index == 3);

    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Set6", [.. Enumerable.Range(1, 9).Select(i => $"Cards/card_6_{i}")]);
        screen.Banner("Whisperwood").At(Spot.Top, y: 40f);
        Rect grid = screen.Grid(columns: 3, gap: 10f).At(Spot.Middle, y: -10f);
        FramedCard[] views = [.. cards.Select(_ => grid.Add(new CardLayout()))];
        Rect small = screen.Row(gap: 10f).At(Spot.Bottom, y: 40f);
        FramedCard[] hand = [.. cards.Take(6).Select(_ => small.Add(new CardLayout(width: 160f)))];

        moment.show = () =>
        {
            for (int i = 0; i < views.Length; i++)
                views[i].Render(Face(moment, i));
            for (int i = 0; i < hand.Length; i++)
                hand[i].Render(Face(moment, 8 - i));
            return moment.Clock.Delay(1f);
        };
    }
}

/// <summary>
/// Animations of cards, from left to right and from top to bottom: a card turns over, gold shines, a missing card gets its colours.
/// </summary>
[Asset("kitCardsMoving", Label = "Gallery")]
internal sealed class KitCardsMoving : CanvasLayout<KitMoment>
{
    private const int STEPS = 8;
    private const float SECONDS = 4f;

    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Page("Pinata");
        screen.Banner("Pinata party", "ribbonPass").At(Spot.Top, y: 60f);
        Rect rows = screen.Column(gap: 20f).At(Spot.Middle);
        Rect turning = rows.Grid(columns: 4, gap: 12f), gleaming = rows.Grid(columns: 4, gap: 12f), filling = rows.Grid(columns: 8, gap: 6f);
        FramedCard[] turned = Cards(turning, STEPS), gilded = Cards(gleaming, STEPS / 2);
        Image[] shadows = [.. Enumerable.Range(0, STEPS).Select(_ => filling.Image("fox").Sized(124f, 124f).Unknown())];

        moment.show = async () =>
        {
            foreach (FramedCard card in turned.Concat(gilded))
                card.Render(KitCardsGallery.Face(moment, 8));
            foreach (FramedCard card in turned)
                card.LayFaceDown();
            await moment.Clock.Delay(0.3f);
            await moment.Strip(STEPS, SECONDS, i =>
            {
                turned[i].TurnOver(SECONDS * 0.96f).Forget("Turning a card");
                shadows[i].Reveal(SECONDS * 0.96f);
                if (i < gilded.Length)
                    gilded[i].frame.Gleam(SECONDS * 0.52f);
            });
        };
    }

    private static FramedCard[] Cards(Rect parent, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => parent.Add(new CardLayout(width: 230f)))];
}
