using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>The map, opened at a certain level.</summary>
internal abstract class MapGallery(int level, float secondsOfTravel = 0f, string theme = "") : CanvasLayout<MapMoment>
{
    protected override void Build(Rect root, MapMoment view)
    {
        (view.level, view.secondsOfTravel, view.theme) = (level, secondsOfTravel, theme);
        view.map = root.Fill().Add(new IslandsMapLayout(root.Area().With<CanvasGroup>()));
    }
}

/// <summary>Opens the map when the page is shown.</summary>
internal sealed class MapMoment : Component, ITakesItsTime
{
    private static readonly MapUnlockItem[] unlocks =
        [new() { unlock_level = 3, images = SamplePictures.Only("unlock", "target") }];

    [SceneData] internal IslandsMap map = null!;
    [SceneData] internal int level;

    /// <summary>The time since the start of the journey to the next island; 0 before it.</summary>
    [SceneData] internal float secondsOfTravel;

    [SceneData] internal string theme = "";

    public async Task GetReady()
    {
        await map.stage.traveller.SetCharacter("Characters/Fox");
        bool travels = secondsOfTravel > 0f;
        await map.Render(level, travels ? level + 1 : level, unlocks, null, number => travels || number <= 2);
        await Clock.Delay(2f);
        if (theme.Length > 0 && map.SceneObject.GetAllBelow<MapIslandItem>().First(item => item.id == $"island_{level + 1}") is { } place)
            await place.Render(new MapItemInfo("theme", theme, "", false, level + 1, isTheme: true), level, theme, false, null, _ => true, null);
        if (travels)
        {
            map.UnlockNextLevel(level + 1).Forget("Travelling on");
            await Clock.Delay(secondsOfTravel);
            Clock.Scale = 0f;
            await Clock.NextFrame();
        }
    }

    public override void Destroyed()
    {
        base.Destroyed();
        Clock.Scale = 1f;
        map.stage.SceneObject.Destroy();
    }
}

[Asset("mapStart", Label = "Gallery")]
internal sealed class MapStart() : MapGallery(1);

[Asset("mapMiddle", Label = "Gallery")]
internal sealed class MapMiddle() : MapGallery(8);

/// <summary>The map with the name of a theme for the next islands, instead of a single island's.</summary>
[Asset("mapTheme", Label = "Gallery")]
internal sealed class MapTheme() : MapGallery(5, theme: "Sunny Shores");

[Asset("mapEnd", Label = "Gallery")]
internal sealed class MapEnd() : MapGallery(29);

[Asset("mapMistClears", Label = "Gallery")]
internal sealed class MapMistClears() : MapGallery(2, 0.75f);

[Asset("mapTravel", Label = "Gallery")]
internal sealed class MapTravel() : MapGallery(2, 2.6f);

[Asset("mapArrival", Label = "Gallery")]
internal sealed class MapArrival() : MapGallery(2, 4.6f);
