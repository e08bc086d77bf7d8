namespace Kestrane.Ombrix;

/// <summary>A card's place in a hand of cards.</summary>
/// <param name="Place">Relative to the middle.</param>
/// <param name="Degrees">Tilt to the left.</param>
internal readonly record struct FannedCard(Vector2 Place, float Degrees, float Width);

internal static class CardFans
{
    /// <summary>Adds places for overlapping cards.</summary>
    /// <param name="places">From back to front.</param>
    public static CardFan Fan(this Component area, params IEnumerable<FannedCard> places)
    {
        CardFan fan = area.With<CardFan>();
        foreach (FannedCard place in places)
        {
            FramedCard card = area.Add(new CardLayout(place.Width)).At(Spot.Middle, place.Place.X, place.Place.Y);
            card.Transform.LocalAngles = new Vector3(0f, 0f, place.Degrees);
            card.clickButton!.IsInteractable = false;
            fan.cards.Add(card);
        }
        return fan;
    }
}
