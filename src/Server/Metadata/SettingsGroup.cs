using System.Text.Json;

namespace Kestrane.Server;

/// <summary>Some players, and the settings that are different for them from their game's next start on.</summary>
/// <param name="From">Their lowest level.</param>
/// <param name="To">Their highest level.</param>
/// <param name="Percent">The part of these players that belongs to the group. Who does once stays in it, also when the part grows.</param>
internal sealed record SettingsGroup(
    string Id, Dictionary<string, JsonElement> Json, int From = 1, int To = int.MaxValue, int Percent = 100)
{
    public bool Has(PlayerSession player) =>
        player.Level >= From && player.Level <= To && Checksum.Of(player.Id, "settings", Id, "") % 100 < Percent;
}
