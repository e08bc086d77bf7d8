namespace Kestrane.Ombrix;

/// <summary>
/// Lets prizes fly to their counters, one kind after the other. It only shows: whoever calls it has credited them already.
/// </summary>
public sealed class PrizeGranter : Component
{
    /// <summary>In the order in which they fly.</summary>
    [SceneData] internal List<GrantablePrize> prizes = [];
    [SceneData] internal PrizeUi prizeUi = null!;

    /// <summary>From now on, what is won of that currency flies to the counter.</summary>
    /// <param name="flight">What the flight is called; see <see cref="GrantPrize(IReadOnlyDictionary{string, long}, Transform?, Transform?, float, IReadOnlyList{string}?)"/>.</param>
    public void Add(string code, string flight, string picture, Counter counter) =>
        prizes.Add(this.Add(new GrantablePrizeLayout(code, flight, picture, counter, prizeUi)));

    /// <summary>The same for several currencies, which are all kept in one basket.</summary>
    /// <param name="arrive">Whenever something falls into it.</param>
    /// <param name="picture">What flies there; otherwise each currency's own.</param>
    public void AddBasket(Image basket, string[] codes, Action? arrive = null, string? picture = null)
    {
        foreach (string code in codes)
        {
            Counter place = basket.Add<Rect>(code).Fill().With<Counter>();
            place.OnStart.Add(basket.Beat);
            place.OnBeat.Add(basket.Beat);
            if (arrive != null)
                place.OnBeat.Add(arrive);
            Add(code, $"basket_{code}", picture ?? code, place);
        }
    }

    /// <summary>Ends when the last one has arrived. Prizes that it doesn't know are passed over.</summary>
    /// <param name="posOrigin">Where they fly from; otherwise each kind has a start of its own.</param>
    /// <param name="delayTime">Seconds before each flight.</param>
    /// <param name="dontUseParticleIds">Flights that somebody else shows.</param>
    public Task GrantPrize(
        IReadOnlyDictionary<string, long> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(ToValues(vc), new PrizeFlight(posOrigin, destination, delayTime), dontUseParticleIds);

    /// <summary>The same for prizes as views take them.</summary>
    public Task GrantPrize(
        IReadOnlyDictionary<string, object?> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(vc, new PrizeFlight(posOrigin, destination, delayTime), dontUseParticleIds);

    /// <summary>Shows large amounts as short as small ones, for when there are many.</summary>
    public Task GrantPrizeIgnoringEffectLimit(
        IReadOnlyDictionary<string, long> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(ToValues(vc), new PrizeFlight(posOrigin, destination, delayTime, IsBrief: true), dontUseParticleIds);

    /// <summary>From now on, what flies of that currency wears the "currency_sprite" of these pictures; without one, its own.</summary>
    public void Dress(string code, IReadOnlyList<Dictionary<string, object?>> images)
    {
        if (FindGrantablePrize(code) is not { } prize)
            return;

        List<Dictionary<string, object?>> worn =
            [.. images.Where(image => (image.GetValueOrDefault("id") as string)?.Contains("currency_sprite", StringComparison.Ordinal) == true)];
        foreach (bool isSwarm in (bool[])[false, true])
            prize.GetParticle(isSwarm)?.ChangeImage(worn).Forget($"Changing the picture of {code}");
    }

    public GrantablePrize? FindGrantablePrize(string id) => prizes.Find(prize => prize.PrizeId == id);

    private async Task Grant(IReadOnlyDictionary<string, object?> vc, PrizeFlight flight, IReadOnlyList<string>? dontUseParticleIds)
    {
        // While they fly, the next event may bring flights of its own.
        foreach (GrantablePrize prize in prizes.ToArray())
        {
            if (dontUseParticleIds?.Contains(prize.particleId) != true && vc.TryGetValue(prize.PrizeId, out object? value))
                await prize.Grant(value, flight);
        }
    }

    private static Dictionary<string, object?> ToValues(IReadOnlyDictionary<string, long> amounts) =>
        amounts.ToDictionary(prize => prize.Key, prize => (object?)prize.Value);
}
