using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The map, opened somewhere on the way.</summary>
internal abstract class MapGallery(int level) : CanvasLayout<MapMoment>
{
    protected override void Build(Rect root, MapMoment view)
    {
        view.level = level;
        view.map = root.Fill().Add(new IslandsMapLayout(root.Area().With<CanvasGroup>()));
    }
}

/// <summary>Opens the map when it is shown itself.</summary>
internal sealed class MapMoment : Component, ITakesItsTime
{
    private static readonly MapUnlockItem[] unlocks =
        [new() { unlock_level = 3, images = [new() { ["id"] = "unlock", ["image_address"] = "target" }] }];

    [SceneData] internal IslandsMap map = null!;
    [SceneData] internal int level;

    public async Task GetReady()
    {
        await map.stage.traveller.SetCharacter("Characters/Fox");
        await map.Render(level, level, unlocks, null, number => number <= 2);
        await Clock.Delay(2f);
    }

    public override void Destroyed()
    {
        base.Destroyed();
        map.stage.SceneObject.Destroy();
    }
}

[Asset("mapStart", Label = "Gallery")]
internal sealed class MapStart() : MapGallery(1);

[Asset("mapMiddle", Label = "Gallery")]
internal sealed class MapMiddle() : MapGallery(8);

[Asset("mapEnd", Label = "Gallery")]
internal sealed class MapEnd() : MapGallery(29);
