namespace Kestrane.Ombrix;

internal sealed class SceneryLayout(string theme) : WorldLayout<Scenery>
{
    protected override void Build(Transform root, Scenery scenery) => scenery.theme = Themes.Find(theme);
}
