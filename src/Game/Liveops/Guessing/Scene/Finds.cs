namespace Kestrane.Ombrix;

/// <summary>What was found on a stage flies to what was won so far.</summary>
internal static class Finds
{
    private const int MOST_PICTURES = 11;
    private const float FLIGHT_SECONDS = 0.55f;

    /// <summary>Ends when all of it has arrived. It counts from the first picture on.</summary>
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

    /// <summary>Things have no amount, and currencies may have no pictures but those of the game.</summary>
    private static (long Amount, IReadOnlyList<Dictionary<string, object?>> Images) Read(object? value) => value switch
    {
        long amount => (amount, []),
        IReadOnlyList<object?> several => (several.Count, Read(several.FirstOrDefault()).Images),
        IReadOnlyDictionary<string, object?> data => (
            data.GetValueOrDefault("text") as long? ?? 1,
            data.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>> ?? []),
        _ => (1, [])
    };
}
