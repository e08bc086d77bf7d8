namespace Kestrane.Ombrix;

internal static class ItemFlights
{
    /// <summary>
    /// Lets the packs, tickets and other items of a prize fly into the basket, beside its currencies. Ends when they have arrived.
    /// </summary>
    /// <param name="prizes">By kind, as views get them.</param>
    /// <param name="currencies">The kinds that have flights of their own.</param>
    public static async Task KeepItems(
        this PrizeGranter granter, IReadOnlyDictionary<string, object?> prizes, IReadOnlyDictionary<string, long> currencies, Transform from)
    {
        Rect screen = granter.Rect.Outermost;
        Transform basket = granter.FindGrantablePrize(Currencies.COINS)!.counter!.Target;
        foreach ((string kind, object? item) in prizes)
        {
            if (currencies.ContainsKey(kind))
                continue;

            UiMove flight = screen.Add(new UiMoveLayout("gift"));
            await flight.ChangeImage(PicturePlaces.ImagesOf(item is IReadOnlyList<object?> several ? several.FirstOrDefault() : item) ?? []);
            await flight.MoveToRoutine([screen.FromWindow(from.WindowPoint)], basket, null);
            flight.SceneObject.Destroy();
        }
    }
}
