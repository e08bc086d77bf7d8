using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>What a booster does.</summary>
/// <param name="Type">The kind by which the game asks for it.</param>
/// <param name="Effect">The effect as the game reads it: "Multiplier", "Discount" in percent, or "OverrideConfig".</param>
internal sealed record BoosterPlan(string Type, JsonObject Effect, string Image);
