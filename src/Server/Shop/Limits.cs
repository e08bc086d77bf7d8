using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <param name="Availability">How often a player can have it; 0 for as often as she likes.</param>
/// <param name="Usages_Before_Cooldown">After so many it rests for "cooldown" seconds; 0 for never.</param>
internal sealed record Limits(int Availability = 0, int Usages_Before_Cooldown = 0, int Cooldown = 0)
{
    /// <summary>What has to be done for it, and how much of that.</summary>
    [JsonConverter(typeof(JsonStringEnumConverter<PlayerActionType>))]
    public PlayerActionType Task_Type { get; init; }
    public long Task_Effort { get; init; }
    public int Task_Rarity { get; init; }
    public string Task_Target_Vc { get; init; } = "";

    /// <summary>Nothing counts before its turn has come.</summary>
    public bool Is_Task_Locked { get; init; }
}
