/*
 * Carries a player's id and places of login, empty by default.
 */
namespace Kestrane.Tolvik;

public sealed class HostedProfile
{
    public string PlayerId { get; init; } = "";
    public List<HostedLocation> Locations { get; init; } = [];
}
