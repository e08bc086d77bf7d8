/*
 * Builds the view of a set once and hands its parts to CardsView, which fills them in whenever it
 * renders a set. The view tells the prize row through two events whether the set is complete.
 * Banner, buttons, cards and prizes hang on one table area, which grows as the view opens, while
 * the backdrop behind it keeps its size.
 */
namespace Kestrane.Ombrix;

/// <summary>A set on top of everything else: its cards, and its prizes at the lower edge.</summary>
internal sealed class CardsViewLayout : CanvasLayout<CardsView>
{
    private const float OPEN_SECONDS = 0.22f, SMALLEST = 0.86f, PRIZE_SIZE = 104f, SIGN = 140f;

    protected override void Build(Rect root, CardsView view)
    {
        root.Fill();
        CanvasGroup group = root.With<CanvasGroup>();
        view.backdrop = root.Area().Fill();
        view.backdrop.Image("white").Fill(Panels.BEYOND).Color = Color.Transparent;

        Rect table = root.Area().Fill();
        Image banner = table.Banner("", "ribbonMedium", 760f, out view.setTitleText).At(Spot.Top, y: 36f);
        view.backButton = table.RoundButton(Look.Back).At(Spot.TopLeft, 32f, 64f);
        view.setImage = table.Plate(SIGN).At(Spot.TopRight, 20f, 60f)
            .Image("unknown").Sized(SIGN * 0.72f, SIGN * 0.72f).At(Spot.Middle, y: 6f).PictureId("set_image");
        view.setImage.KeepsAspect = true;

        view.table = table.Add(new CardTableLayout(CardLayout.WIDTH, columns: 3, lines: 3, gap: 10f)).At(Spot.Middle, y: 10f);
        view.cardLayout = new CardItemSelectableLayout(CardLayout.WIDTH);
        // Needs the table and the card layout set above. With the usual number of items made now,
        // Render only has to add more for a larger set.
        view.AddCards(CardTableLayout.USUAL);

        AddPrizes(table, view);
        SoundSource open = root.Sound("open"), close = root.Sound("close");
        // The scale overshoots: 0.86 at the start, 1.02 after about 0.15 s, then 1. The alpha is
        // doubled and capped, so it is full after 0.11 s.
        var growing = new Curve((0f, SMALLEST), (0.7f, 1.02f), (1f, 1f));
        root.With<Animator>().State("In", OPEN_SECONDS)
            .Track(t => group.Alpha = MathF.Min(1f, 2f * t), Curve.Linear)
            .Track(table.SetScale, growing)
            .At(0f, open.Play);
        // Also raised without a press, when the album's time ends while the set is open.
        view.OnBackButtonClick.Add(() =>
        {
            close.Play();
            root.Hide();
        });
    }

    private static void AddPrizes(Rect table, CardsView view)
    {
        Rect plate = table.Row(gap: 28f, padding: new(44f, 18f, 44f, 26f)).Background("chip").At(Spot.Bottom, y: 84f);
        Label words = plate.Text("All cards bring", Look.Number with { Size = 44f });
        view.prizePanel = plate.Prizes(PRIZE_SIZE);
        Image tick = plate.Image("tick").Sized(96f, 96f).Hidden();
        view.OnSetComplete.Add(() => Tell(isComplete: true));
        view.OnSetIncomplete.Add(() => Tell(isComplete: false));

        void Tell(bool isComplete)
        {
            words.Text = isComplete ? "All cards are yours!" : "All cards bring";
            view.prizePanel!.SceneObject.SetActive(!isComplete);
            tick.SceneObject.SetActive(isComplete);
        }
    }
}
