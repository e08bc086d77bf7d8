namespace Kestrane.Ombrix;

/// <summary>A card of the album, in any width.</summary>
internal class CardItemLayout<TCard>(float width = CardLayout.WIDTH) : CanvasLayout<TCard> where TCard : CardItem, new()
{
    protected override void Build(Rect root, TCard item)
    {
        item.card = root.Add(new CardLayout(width)).At(Spot.Middle);
        root.Sized(width, CardLayout.HEIGHT * width / CardLayout.WIDTH);

        // There may be several of one that is new.
        item.card.isNew.At(Spot.TopLeft, -6f, -6f);
    }
}
