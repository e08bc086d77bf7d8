namespace Kestrane.Ombrix;

/// <summary>A card that is shown for its beauty.</summary>
/// <param name="Place">From the middle.</param>
/// <param name="Degrees">Leaning to the left.</param>
internal readonly record struct FannedCard(string Name, string Picture, int Rarity, Vector2 Place, float Degrees, float Width);

/// <summary>Cards that lie over each other like in a hand.</summary>
internal static class CardFans
{
    /// <param name="cards">Those at the back first.</param>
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
