namespace Kestrane.Server;

/// <summary>A card of one season's album or chase, or the joker.</summary>
/// <param name="Place">In its set, from 1.</param>
/// <param name="Class">As the catalog calls it.</param>
internal sealed record Card(string Id, string SetId, int Place, string Name, int Rarity, string Class, string Picture)
{
    public const string SEASONAL = "SeasonalCard", CHASE = "MidChaseCard", JOKER = "ConsumableCard", JOKER_ID = "joker_card";

    public bool IsJoker => Class == JOKER;
    public bool IsOfChase => Class == CHASE;

    /// <summary>What lies on pillars.</summary>
    public string BundleId { get; } = $"{Id}_bundle";
}
