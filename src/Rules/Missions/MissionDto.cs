using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A mission as the server configures it.</summary>
public class MissionDto : IPrizeBundleSet
{
    /// <summary>Without an id, the mission is identified by what it counts.</summary>
    public string? id { get; set; }

    /// <summary>The goal.</summary>
    public long effort { get; set; }

    /// <summary>The rarity of the cards that count; below 1 any card counts.</summary>
    public int rarity { get; set; }

    /// <summary>The currency that counts.</summary>
    public string? target_vc { get; set; }

    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<PlayerActionType>))]
    public PlayerActionType mission_type { get; set; }

    public string? description { get; set; }
}
