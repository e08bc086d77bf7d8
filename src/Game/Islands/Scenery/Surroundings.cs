namespace Kestrane.Ombrix;

/// <summary>What lies in the sea of each theme.</summary>
[Asset("Surroundings/")]
internal sealed class Surroundings : IAssetSet<SceneryLayout>
{
    public SceneryLayout? Make(string name) => Themes.Names.Contains(name) ? new SceneryLayout(name) : null;
}
