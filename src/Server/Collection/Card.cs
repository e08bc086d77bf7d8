namespace Kestrane.Server;

/// <summary>A card of one season's album or chase, or the joker.</summary>
/// <param name="Place">The card's place in its set, from 1.</param>
internal sealed record Card(string Id, string SetId, int Place, string Name, int Rarity, string Class, string Picture)
{
    public const string SEASONAL = "SeasonalCard", CHASE = "MidChaseCard", JOKER = "ConsumableCard", JOKER_ID = "joker_card";

    public bool IsJoker => Class == JOKER;
    public bool IsOfChase => Class == CHASE;

    /// <summary>The id of the treasure on pillars that brings the card.</summary>
    public string BundleId { get; } = $"{Id}_bundle";
}
