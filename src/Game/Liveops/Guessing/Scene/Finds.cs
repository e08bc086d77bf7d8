namespace Kestrane.Ombrix;

/// <summary>The flight of prizes from the stage to the prizes so far.</summary>
internal static class Finds
{
    private const int MOST_PICTURES = 11;
    private const float FLIGHT_SECONDS = 0.55f;

    /// <summary>Ends when all prizes have arrived. The amount counts up from the arrival of the first picture.</summary>
    public static async Task Take(this Winnings won, Component from, IReadOnlyDictionary<string, object?> prize)
    {
        Task? counting = null;
        Rect screen = won.Rect.Outermost;
        Vector3 start = screen.FromWindow(from.Transform.WindowPoint);
        await Task.WhenAll(prize.Select(part => Fly(part.Key, part.Value)));
        await (counting ?? Task.CompletedTask);

        async Task Fly(string kind, object? value)
        {
            (long amount, IReadOnlyList<Dictionary<string, object?>> images) = Read(value);
            UiMove flight = screen.Add(new UiMoveLayout(images.Count > 0 ? "gift" : kind));
            (flight.movementTime, flight.amountVfxDup) = (FLIGHT_SECONDS, Math.Clamp(amount, 1, MOST_PICTURES));
            flight.OnFirstOne = () => counting ??= won.Add(prize);
            await flight.ChangeImage(images);
            await flight.MoveToRoutine([start], won.FindPlace(kind), null);
            flight.SceneObject.Destroy();
        }
    }

    /// <summary>Reads the amount and the pictures of a prize. Items have no amount, and currencies may have only the game's own pictures.</summary>
    private static (long Amount, IReadOnlyList<Dictionary<string, object?>> Images) Read(object? value) => value switch
    {
        long amount => (amount, []),
        IReadOnlyList<object?> several => (several.Count, Read(several.FirstOrDefault()).Images),
        IReadOnlyDictionary<string, object?> data => (
            data.GetValueOrDefault("text") as long? ?? 1,
            PicturePlaces.ImagesOf(data) ?? []),
        _ => (1, [])
    };
}
