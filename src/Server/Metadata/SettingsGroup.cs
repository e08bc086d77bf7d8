using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A group of players, and the settings that differ for them from their game's next start on.</summary>
/// <param name="From">The lowest level of players in the group.</param>
/// <param name="To">The highest level of players in the group.</param>
/// <param name="Percent">The percentage of these players who belong to the group. If it is raised, all present members stay in the group.</param>
/// <param name="Multipliers">Factors for prizes that differ for the group, in the form of "multipliers.json".</param>
internal sealed record SettingsGroup(
    string Id, int From = 1, int To = int.MaxValue, int Percent = 100, VCMultipliersConfig? Multipliers = null)
{
    public Dictionary<string, JsonElement> Json { get; init; } = [];

    public bool Has(PlayerSession player) =>
        player.Level >= From && player.Level <= To && Checksum.Of(player.Id, "settings", Id, "") % 100 < Percent;
}
