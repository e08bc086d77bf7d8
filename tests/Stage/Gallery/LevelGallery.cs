namespace Kestrane.Stage;

/// <summary>The board of a level.</summary>
internal abstract class LevelGallery(int level) : BoardGallery(_ => Task.CompletedTask, level);

[Asset("levelMeadow", Label = "Gallery")]
internal sealed class MeadowLevel() : LevelGallery(1);

[Asset("levelBeach", Label = "Gallery")]
internal sealed class BeachLevel() : LevelGallery(2);

[Asset("levelForest", Label = "Gallery")]
internal sealed class ForestLevel() : LevelGallery(3);

[Asset("levelHarbour", Label = "Gallery")]
internal sealed class HarbourLevel() : LevelGallery(4);

[Asset("levelDesert", Label = "Gallery")]
internal sealed class DesertLevel() : LevelGallery(5);

[Asset("levelWinter", Label = "Gallery")]
internal sealed class WinterLevel() : LevelGallery(6);

[Asset("levelFairground", Label = "Gallery")]
internal sealed class FairgroundLevel() : LevelGallery(7);

[Asset("levelVolcano", Label = "Gallery")]
internal sealed class VolcanoLevel() : LevelGallery(8);

[Asset("levelOldTown", Label = "Gallery")]
internal sealed class OldTownLevel() : LevelGallery(9);

[Asset("levelCastle", Label = "Gallery")]
internal sealed class CastleLevel() : LevelGallery(10);

[Asset("levelOrchard", Label = "Gallery")]
internal sealed class OrchardLevel() : LevelGallery(11);

[Asset("levelBamboo", Label = "Gallery")]
internal sealed class BambooLevel() : LevelGallery(12);

[Asset("levelPirates", Label = "Gallery")]
internal sealed class PiratesLevel() : LevelGallery(13);

[Asset("levelCandy", Label = "Gallery")]
internal sealed class CandyLevel() : LevelGallery(14);

[Asset("levelSavanna", Label = "Gallery")]
internal sealed class SavannaLevel() : LevelGallery(15);

[Asset("levelReef", Label = "Gallery")]
internal sealed class ReefLevel() : LevelGallery(16);

[Asset("levelRailway", Label = "Gallery")]
internal sealed class RailwayLevel() : LevelGallery(17);

[Asset("levelHarvest", Label = "Gallery")]
internal sealed class HarvestLevel() : LevelGallery(18);

[Asset("levelClouds", Label = "Gallery")]
internal sealed class CloudsLevel() : LevelGallery(19);

[Asset("levelStars", Label = "Gallery")]
internal sealed class StarsLevel() : LevelGallery(20);
