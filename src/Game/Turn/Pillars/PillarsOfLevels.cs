namespace Kestrane.Ombrix;

[Asset("Pillars/Meadow")]
internal sealed class MeadowPillar() : PillarLayout("Meadow");

[Asset("Pillars/Beach")]
internal sealed class BeachPillar() : PillarLayout("Beach");

[Asset("Pillars/Forest")]
internal sealed class ForestPillar() : PillarLayout("Forest");

[Asset("Pillars/Harbour")]
internal sealed class HarbourPillar() : PillarLayout("Harbour");

[Asset("Pillars/Desert")]
internal sealed class DesertPillar() : PillarLayout("Desert");

[Asset("Pillars/Winter")]
internal sealed class WinterPillar() : PillarLayout("Winter");

[Asset("Pillars/Fairground")]
internal sealed class FairgroundPillar() : PillarLayout("Fairground");

[Asset("Pillars/Volcano")]
internal sealed class VolcanoPillar() : PillarLayout("Volcano");

[Asset("Pillars/OldTown")]
internal sealed class OldTownPillar() : PillarLayout("OldTown");

[Asset("Pillars/Castle")]
internal sealed class CastlePillar() : PillarLayout("Castle");

[Asset("Pillars/Orchard")]
internal sealed class OrchardPillar() : PillarLayout("Orchard");

[Asset("Pillars/Bamboo")]
internal sealed class BambooPillar() : PillarLayout("Bamboo");

[Asset("Pillars/Pirates")]
internal sealed class PiratesPillar() : PillarLayout("Pirates");

[Asset("Pillars/Candy")]
internal sealed class CandyPillar() : PillarLayout("Candy");

[Asset("Pillars/Savanna")]
internal sealed class SavannaPillar() : PillarLayout("Savanna");

[Asset("Pillars/Reef")]
internal sealed class ReefPillar() : PillarLayout("Reef");

[Asset("Pillars/Railway")]
internal sealed class RailwayPillar() : PillarLayout("Railway");

[Asset("Pillars/Harvest")]
internal sealed class HarvestPillar() : PillarLayout("Harvest");

[Asset("Pillars/Clouds")]
internal sealed class CloudsPillar() : PillarLayout("Clouds");

[Asset("Pillars/Stars")]
internal sealed class StarsPillar() : PillarLayout("Stars");
