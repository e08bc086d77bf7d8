namespace Kestrane.Ombrix;

internal sealed class StageView : Component
{
    [SceneData] internal Camera camera = null!;
    [SceneData] internal VirtualCamera view = null!;
    [SceneData] internal Light sun = null!;
    [SceneData] internal MeshView sea = null!, sky = null!;

    /// <summary>The screen in front of the stage.</summary>
    [SceneData] internal Component? screen;

    /// <summary>The element at the screen's upper edge. Signs stay below it, so that their numbers don't overlap with it.</summary>
    [SceneData] internal Rect? ceiling;

    private SkyLook look = null!;
    private Tween? change;

    public void Paint(SkyLook next)
    {
        change?.Stop();
        look = next;
        look.Paint(camera, sun, sea, sky);
    }

    /// <summary>Changes from one light to another, as in the evening.</summary>
    public Tween TurnTo(SkyLook next, float seconds)
    {
        change?.Stop();
        SkyLook old = look;
        return change = this.Animate(seconds, share => (look = SkyLook.Mix(old, next, share)).Paint(camera, sun, sea, sky));
    }
}
