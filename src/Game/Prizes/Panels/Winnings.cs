using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Everything that was won in a game so far. Further prizes are added to it.</summary>
public sealed class Winnings : Component
{
    [SceneData] internal PrizePanel prizes = null!;

    /// <summary>Hidden until something is won.</summary>
    [SceneData] internal Label title = null!;

    /// <summary>Lets the prizes stand out from the scene. Like the title, it is only there with them.</summary>
    [SceneData] internal Image plate = null!;

    private PrizeDictionary sum = NewSum();

    /// <summary>The prizes, for popups that show them.</summary>
    public IReadOnlyDictionary<string, object?> Contents => sum.Entries;

    /// <summary>Shows what is won already. Call this when a game starts.</summary>
    /// <param name="won">See <see cref="Tolvik.CatalogItem.ResolvePrizes"/>.</param>
    public Task Render(params IEnumerable<IReadOnlyDictionary<string, object?>> won)
    {
        sum = NewSum();
        foreach (IReadOnlyDictionary<string, object?> prize in won)
            sum.Add(prize);
        return Show();
    }

    /// <summary>Ends when the prize is visible.</summary>
    public async Task Add(IReadOnlyDictionary<string, object?> prize)
    {
        sum.Add(prize);
        await Show();
        foreach (string kind in prize.Keys)
            FindPlace(kind).Beat();
    }

    /// <summary>The place of a prize of that kind, present or future, to which a flight leads.</summary>
    public Transform FindPlace(string kind) =>
        prizes.Items.Where(holder => holder.id == kind).SelectMany(holder => holder.AllItems)
            .FirstOrDefault(item => item.SceneObject.IsActive)?.Transform ?? prizes.Transform;

    private Task Show()
    {
        plate.IsEnabled = Contents.Count > 0;
        title.SceneObject.SetActive(plate.IsEnabled);
        return prizes.Render(Contents);
    }

    private static PrizeDictionary NewSum() => new(setValue: true, includeGiftPrizes: false);
}
