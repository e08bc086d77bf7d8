using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A mission as the server configures it.</summary>
public class MissionDto : IPrizeBundleSet
{
    /// <summary>The mission's id. If it is null, the mission is identified by its definition.</summary>
    public string? id { get; set; }

    /// <summary>The goal, such as a number of cards or an amount of a currency.</summary>
    public long effort { get; set; }

    /// <summary>The rarity of the cards that count. Below 1, all cards count.</summary>
    public int rarity { get; set; }

    /// <summary>The code of the currency that counts.</summary>
    public string? target_vc { get; set; }

    public PrizeBundle prize_bundle { get; set; }

    public PrizeBundle backup_prize_bundle { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<PlayerActionType>))]
    public PlayerActionType mission_type { get; set; }

    public string? description { get; set; }
}
