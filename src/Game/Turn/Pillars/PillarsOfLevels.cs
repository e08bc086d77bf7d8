namespace Kestrane.Ombrix;

/// <summary>Pillars for each theme.</summary>
[Asset(Tarnhold.PillarManager.ADDRESSABLE_FOLDER)]
internal sealed class PillarsOfLevels : IAssetSet<PillarLayout>
{
    public PillarLayout? Make(string name) => Themes.Names.Contains(name) ? new PillarLayout(name) : null;
}
