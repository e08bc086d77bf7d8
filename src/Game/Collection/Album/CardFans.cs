namespace Kestrane.Ombrix;

/// <summary>A decorative card.</summary>
/// <param name="Place">Relative to the middle.</param>
/// <param name="Degrees">Tilt to the left.</param>
internal readonly record struct FannedCard(string Name, string Picture, int Rarity, Vector2 Place, float Degrees, float Width);

/// <summary>Draws overlapping cards, like a hand of cards.</summary>
internal static class CardFans
{
    /// <param name="cards">From back to front.</param>
    public static void Fan(this Component place, params IEnumerable<FannedCard> cards)
    {
        foreach (FannedCard each in cards)
        {
            FramedCard card = place.Add(new CardLayout(each.Width)).At(Spot.Middle, each.Place.X, each.Place.Y);
            card.Transform.LocalAngles = new Vector3(0f, 0f, each.Degrees);
            card.clickButton!.IsInteractable = false;
            card.Render(new CardFace(each.Name, place.Host.Assets.GetPicture(each.Picture), each.Rarity));
        }
    }
}
