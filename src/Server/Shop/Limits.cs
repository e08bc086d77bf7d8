using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <param name="Availability">How often a player can buy it; 0 for no limit.</param>
/// <param name="Usages_Before_Cooldown">After this many purchases it can't be bought for "cooldown" seconds; 0 for never.</param>
internal sealed record Limits(int Availability = 0, int Usages_Before_Cooldown = 0, int Cooldown = 0)
{
    /// <summary>The task that earns it; <see cref="Task_Effort"/> says how much of it.</summary>
    [JsonConverter(typeof(JsonStringEnumConverter<PlayerActionType>))]
    public PlayerActionType Task_Type { get; init; }
    public long Task_Effort { get; init; }
    public int Task_Rarity { get; init; }
    public string Task_Target_Vc { get; init; } = "";

    /// <summary>The task only counts once it is the section's turn.</summary>
    public bool Is_Task_Locked { get; init; }
}
