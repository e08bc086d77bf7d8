/*
 * Registers a run of islands under their own asset keys while giving each of them the meadow's
 * layout. The classes have no bodies: each passes MeadowIsland.Plan to the IslandLayout
 * constructor, so only the type and the key tell them apart here. A change to the meadow's ground,
 * feast, buildings or life therefore reaches all of them.
 */
namespace Kestrane.Ombrix;

/// <summary>
/// The base receives the method, not a finished plan, and each call to it builds a new IslandPlan.
/// An island gets a look of its own by passing a different method with the same shape.
/// </summary>
[Asset("Islands/Beach")]
internal sealed class BeachIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Forest")]
internal sealed class ForestIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Harbour")]
internal sealed class HarbourIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Desert")]
internal sealed class DesertIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Winter")]
internal sealed class WinterIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Fairground")]
internal sealed class FairgroundIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Volcano")]
internal sealed class VolcanoIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/OldTown")]
internal sealed class OldTownIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Castle")]
internal sealed class CastleIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Orchard")]
internal sealed class OrchardIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Bamboo")]
internal sealed class BambooIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Pirates")]
internal sealed class PiratesIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Candy")]
internal sealed class CandyIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Savanna")]
internal sealed class SavannaIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Reef")]
internal sealed class ReefIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Railway")]
internal sealed class RailwayIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Harvest")]
internal sealed class HarvestIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Clouds")]
internal sealed class CloudsIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/Stars")]
internal sealed class StarsIsland() : IslandLayout(MeadowIsland.Plan);

[Asset("Islands/IslandLast")]
internal sealed class LastIsland() : IslandLayout(MeadowIsland.Plan);
