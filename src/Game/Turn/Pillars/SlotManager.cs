using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>How reels spin: the server decides for how long, and how often they tease.</summary>
public sealed class SlotManager
{
    private readonly TitleData titleData;
    private readonly Catalog catalog;

    public SlotManager(TitleData titleData, Catalog catalog) => (this.titleData, this.catalog) = (titleData, catalog);

    /// <summary>What can't be won now, as reels call it. Several treasures can share a name: it stays while one of them can be won.</summary>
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

    /// <summary>A booster makes more of them, and gives them a chest of their own.</summary>
    public Func<bool> AreStealsBoosted { get; set; } = () => false;

    /// <summary>Events that add something to each spin: they answer with the name of the effect, or with nothing.</summary>
    public List<Func<string?>> PillarFx { get; } = [];
    public IReadOnlyCollection<string> OpenFx => [.. PillarFx.Select(find => find()).OfType<string>()];

    /// <summary>Seconds.</summary>
    public float SpinTime { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float SlowSpinratio { get; set; }

    public void Init()
    {
        Dictionary<string, float> values = Json.Read<Dictionary<string, float>>(titleData.GetValues(["slot"])["slot"])!;
        SpinTime = values["spin_time"];
        SlowSpinratio = values["slow_spin_ratio"];
    }
}
