namespace Kestrane.Ombrix;

/// <summary>The scenery in the sea, for each theme.</summary>
[Asset("Surroundings/")]
internal sealed class Surroundings : IAssetSet<SceneryLayout>
{
    public SceneryLayout? Make(string name) => Themes.Names.Contains(name) ? new SceneryLayout(name) : null;
}
