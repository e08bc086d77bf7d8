using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <param name="Availability">The number of times that a player can buy the goods; 0 for no limit.</param>
/// <param name="Usages_Before_Cooldown">The number of purchases after which the goods can't be bought for "cooldown" seconds; 0 for no such
/// pause.</param>
internal sealed record Limits(int Availability = 0, int Usages_Before_Cooldown = 0, int Cooldown = 0)
{
    /// <summary>The kind of the task that earns the goods. <see cref="Task_Effort"/> is its goal.</summary>
    [JsonConverter(typeof(JsonStringEnumConverter<PlayerActionType>))]
    public PlayerActionType Task_Type { get; init; }
    public long Task_Effort { get; init; }
    public int Task_Rarity { get; init; }
    public string Task_Target_Vc { get; init; } = "";

    /// <summary>Whether the task counts only while its section is the next one of the offer.</summary>
    public bool Is_Task_Locked { get; init; }
}
