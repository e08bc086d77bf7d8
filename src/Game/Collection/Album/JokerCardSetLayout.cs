/*
 * Builds one item of the joker's list: a title above a table of selectable cards, at a fixed size
 * that is worked out from the card's proportions.
 */
namespace Kestrane.Ombrix;

/// <summary>A set's name, and all its cards in five columns.</summary>
internal sealed class JokerCardSetLayout(float width) : CanvasLayout<JokerCardSetView>
{
    private const int COLUMNS = 5, LINES = 2;
    private const float CARD_WIDTH = 186f, GAP = 10f, TITLE = 84f, PADDING = 26f;

    protected override void Build(Rect root, JokerCardSetView view)
    {
        float cardHeight = CARD_WIDTH * CardLayout.HEIGHT / CardLayout.WIDTH;
        // Two lines have one gap between them, so the last GAP is taken off: 84 + 2 * cardHeight +
        // 10 + 26.
        root.Sized(width, TITLE + LINES * (cardHeight + GAP) - GAP + PADDING);
        Rect paper = root.Area().Fill(new(0f, 8f, 0f, 0f));
        paper.Image("panel").Fill();
        view.setTitleText = root.Text("", Look.Heading with { Size = 48f }).Dock(Side.Top, TITLE, new(30f, 10f, 30f, 0f));
        view.table = root.Add(new CardTableLayout(CARD_WIDTH, COLUMNS, LINES, GAP)).At(Spot.Top, y: TITLE);
        view.cardLayout = new CardItemSelectableLayout(CARD_WIDTH);
        // The cards are created ahead, once the table and the card's layout are set.
        view.AddCards(CardTableLayout.USUAL);
    }
}
