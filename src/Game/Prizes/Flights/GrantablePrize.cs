using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// Shows the arrival of one kind of prize. Small amounts flash up at their counter; larger ones fly there as one picture, as a shower,
/// or as a picture for each unit.
/// </summary>
public sealed class GrantablePrize : Component
{
    /// <summary>How long the counter may still count after everything has arrived.</summary>
    private const float COUNTING_SECONDS = 1f;
    private const int OVER_POPUPS = 40;

    /// <summary>The currency's code, or the kind of the item.</summary>
    [SceneData] internal string prizeId = "";

    /// <summary>Names of flights in <see cref="PrizeUi"/>, the second for showers.</summary>
    [SceneData] internal string particleId = "", swarmParticleId = "";
    [SceneData] internal CameraBonusEffect? effect;
    [SceneData] internal Counter? counter;
    [SceneData] internal PrizeUi prizeUi = null!;

    /// <summary>The tab of the counter's page. While another page is shown, prizes fly to the tab.</summary>
    [SceneData] internal MenuTab? tab;

    /// <summary>The card that shows prizes without an amount.</summary>
    [SceneData] internal Card? card;

    /// <summary>Smaller amounts flash up at the counter instead of flying.</summary>
    [SceneData] internal int minAmountForEffect = 10;

    /// <summary>Larger amounts fly as a shower.</summary>
    [SceneData] internal int maxAmountForSingleParticle = 10;

    /// <summary>Seconds until the counter answers to a flash, and after a flight that isn't a shower.</summary>
    [SceneData] internal float effectDelay = 0.65f, moveParticleDelay;
    [SceneData] internal bool useEffect, useSwarmEffect, useCard, dupParticles;

    private int arrivals;

    public string PrizeId => prizeId;

    /// <summary>Whether the counter to which the prize flies is in that scene.</summary>
    public bool LandsIn(Scene scene) => counter.Exists() && counter.SceneObject.Scene == scene;

    public bool UseSwarmEffect(long amount) => useSwarmEffect && amount > maxAmountForSingleParticle;

    public UiMove? GetParticle(bool isSwarm) => prizeUi.Find(isSwarm ? swarmParticleId : particleId);

    /// <summary>Sends future prizes of this kind to another counter.</summary>
    public void FlyTo(Counter newCounter)
    {
        counter = newCounter;
        foreach (bool isSwarm in (bool[])[false, true])
            GetParticle(isSwarm)?.ChangeDestination(newCounter.Target);
    }

    /// <summary>Shows a gain that the player can use at once: the counter counts up during the flight, not after it.</summary>
    internal void Bring(long amount, Transform origin)
    {
        bool isSwarm = UseSwarmEffect(amount);
        UiMove way = GetParticle(isSwarm)!;
        counter?.IncreaseValue(amount, 1, way.movementTime);
        prizeUi.PlayPrizeEffect(way.Id, counter: null, isSwarm ? 1 : amount, 1, [FindStart(origin)]).Forget("Bringing what was found");
    }

    internal async Task Grant(object? value, PrizeFlight flight)
    {
        long amount = useCard ? ShowCard(value) : ReadAmount(value);
        if (amount == 0)
            return;

        arrivals++;
        counter?.Rect.Order = OVER_POPUPS;
        try
        {
            await Show(amount, flight);
        }
        finally
        {
            LowerCounter().Forget("Putting a counter back behind the others");
        }
    }

    internal static long ReadAmount(object? value) => long.TryParse(
        Convert.ToString(value, CultureInfo.InvariantCulture), NumberStyles.Integer, CultureInfo.InvariantCulture, out long amount)
        ? amount : 0;

    private async Task Show(long amount, PrizeFlight flight)
    {
        if (useEffect && (flight.IsBrief || amount < minAmountForEffect))
        {
            effect?.Play(amount);
            await Clock.Delay(effectDelay, UntilDestroyed);
            counter?.IncreaseValue(amount, 1);
            return;
        }

        Transform? destination = flight.Destination ?? (tab?.IsSelected() == false ? tab.Transform : null);
        IReadOnlyList<Vector3>? origins = flight.Origin.Exists() ? [FindStart(flight.Origin)] : null;
        if (UseSwarmEffect(amount))
        {
            await prizeUi.PlayPrizeEffect(swarmParticleId, counter, 1, amount, origins, destination, flight.Delay);
            return;
        }

        (long pictures, long each) = dupParticles ? (amount, 1L) : (1L, amount);
        await prizeUi.PlayPrizeEffect(particleId, counter, pictures, each, origins, destination, flight.Delay);
        await Clock.Delay(moveParticleDelay, UntilDestroyed);
    }

    /// <summary>Converts by way of the window, because the origin may be an object in the world behind the screen.</summary>
    private Vector3 FindStart(Transform origin) => prizeUi.Rect.FromWindow(origin.WindowPoint);

    /// <summary>Puts the counter back below the shade of popups, once all prizes have arrived.</summary>
    private async Task LowerCounter()
    {
        await Clock.Delay(COUNTING_SECONDS, UntilDestroyed);
        if (--arrivals == 0 && counter.Exists())
            counter.Rect.Order = 0;
    }

    private long ShowCard(object? value)
    {
        if (value is Dictionary<string, object?> data)
            card?.Render(new Dictionary<string, object?>(data) { ["isLocked"] = false }).Forget("Showing a prize on its card");
        return 1;
    }
}
