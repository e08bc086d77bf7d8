using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The settings of the reels. The server decides how long they spin, and how often they stop slowly.</summary>
public sealed class SlotManager
{
    private readonly TitleData titleData;
    private readonly Catalog catalog;

    public SlotManager(TitleData titleData, Catalog catalog) => (this.titleData, this.catalog) = (titleData, catalog);

    /// <summary>
    /// The names of treasures that can't be won now. If several treasures share a name, it is omitted only when none of them can be won.
    /// </summary>
    public IReadOnlyCollection<string> Omitted
    {
        get
        {
            HashSet<string> inactive = [.. catalog.InactiveCollectables];
            return
            [
                .. inactive,
                .. from item in catalog.Items
                   where item.Tags.Contains(Collectables.Tag)
                   group item.ItemId by item.DisplayName into treasures
                   where treasures.All(inactive.Contains)
                   select treasures.Key,
                AreStealsBoosted() ? PlayedRaid.STEAL : PlayedRaid.BOOSTED_STEAL,
            ];
        }
    }

    /// <summary>Whether a booster multiplies the coins of steals. They then have their own picture on the reels.</summary>
    public Func<bool> AreStealsBoosted { get; set; } = () => false;

    /// <summary>Functions by which events add an effect to each spin. They return the effect's name, or null for none.</summary>
    public List<Func<string?>> PillarFx { get; } = [];
    public IReadOnlyCollection<string> OpenFx => [.. PillarFx.Select(find => find()).OfType<string>()];

    /// <summary>The seconds for which a reel spins.</summary>
    public float SpinTime { get; set; }

    /// <summary>The probability of a slow stop, from 0 to 1.</summary>
    public float SlowSpinratio { get; set; }

    public void Init()
    {
        Dictionary<string, float> values = Json.Read<Dictionary<string, float>>(titleData.GetValues(["slot"])["slot"])!;
        SpinTime = values["spin_time"];
        SlowSpinratio = values["slow_spin_ratio"];
    }
}
