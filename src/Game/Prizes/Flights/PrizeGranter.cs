namespace Kestrane.Ombrix;

/// <summary>
/// Lets prizes fly to their counters, one kind after the other. This is only the display: the caller has credited them already.
/// </summary>
public sealed class PrizeGranter : Component
{
    private const string EMPTY = "What you win waits in here.";

    /// <summary>The kinds of prizes, in the order in which they fly.</summary>
    [SceneData] internal List<GrantablePrize> prizes = [];
    [SceneData] internal PrizeUi prizeUi = null!;

    /// <summary>The holder of shields, which have no counter to fly to.</summary>
    [SceneData] internal Shields? shields;

    /// <summary>Tells what the basket holds, if prizes land in one.</summary>
    [SceneData] internal PrizeTooltip? content;

    /// <summary>Adds a flight for the currency's prizes, to this counter.</summary>
    /// <param name="flight">
    /// What the flight is called; see
    /// <see cref="GrantPrize(IReadOnlyDictionary{string, long}, Transform?, Transform?, float, IReadOnlyList{string}?)"/>.
    /// </param>
    public void Add(string code, string flight, string picture, Counter counter) =>
        prizes.Add(this.Add(new GrantablePrizeLayout(code, flight, picture, counter, prizeUi)));

    /// <summary>Adds flights for several currencies that land in one basket. A press on it shows its <see cref="ShowContent"/>.</summary>
    /// <param name="arrive">Called whenever a prize lands in the basket.</param>
    /// <param name="picture">The picture that flies; by default, each currency's own.</param>
    public void AddBasket(Image basket, string[] codes, Action? arrive = null, string? picture = null)
    {
        content = basket.WithOne<PrizeTooltip>();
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

    /// <param name="prizes">Everything in the basket, also what hasn't flown there.</param>
    public void ShowContent(IReadOnlyDictionary<string, object?> prizes)
    {
        if (content.Exists())
            content.Render(prizes.Count > 0 ? new() { ["prizes"] = prizes } : new() { [Tooltip.WORDS] = EMPTY });
    }

    /// <summary>Shows the flights, and ends when the last one has arrived. Unknown kinds of prizes are skipped.</summary>
    /// <param name="posOrigin">Where the prizes start; by default, each kind has its own place.</param>
    /// <param name="delayTime">Seconds before each flight.</param>
    /// <param name="dontUseParticleIds">Kinds that are left out because the caller shows them itself.</param>
    public Task GrantPrize(
        IReadOnlyDictionary<string, long> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(ToValues(vc), new PrizeFlight(posOrigin, destination, delayTime), dontUseParticleIds);

    /// <summary>Like the overload above, for prizes in the form that views use.</summary>
    public Task GrantPrize(
        IReadOnlyDictionary<string, object?> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(vc, new PrizeFlight(posOrigin, destination, delayTime), dontUseParticleIds);

    /// <summary>Shows large amounts as briefly as small ones, for many grants in a row.</summary>
    public Task GrantPrizeIgnoringEffectLimit(
        IReadOnlyDictionary<string, long> vc, Transform? posOrigin = null, Transform? destination = null, float delayTime = 0f,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        Grant(ToValues(vc), new PrizeFlight(posOrigin, destination, delayTime, IsBrief: true), dontUseParticleIds);

    /// <summary>Gives the currency's flights the "currency_sprite" of these pictures; without one, the currency's own picture.</summary>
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
        // The list is copied, because an event may add flights during these.
        foreach (GrantablePrize prize in prizes.ToArray())
        {
            if (dontUseParticleIds?.Contains(prize.particleId) != true && vc.TryGetValue(prize.PrizeId, out object? value))
                await prize.Grant(value, flight);
        }

        if (shields.Exists() && GrantablePrize.ReadAmount(vc.GetValueOrDefault(Currencies.SHIELDS)) is > 0 and long won)
            shields.SetValue(shields.shieldIndex + won, 0);
    }

    private static Dictionary<string, object?> ToValues(IReadOnlyDictionary<string, long> amounts) =>
        amounts.ToDictionary(prize => prize.Key, prize => (object?)prize.Value);
}
