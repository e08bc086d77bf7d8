namespace Kestrane.Ombrix;

/// <summary>The light of a stage, and who looks at it.</summary>
internal sealed class StageView : Component
{
    [SceneData] internal Camera camera = null!;
    [SceneData] internal VirtualCamera view = null!;
    [SceneData] internal Light sun = null!;
    [SceneData] internal MeshView sea = null!, sky = null!;

    /// <summary>Before it.</summary>
    [SceneData] internal Component? screen;

    private SkyLook look = null!;
    private Tween? change;

    public void Paint(SkyLook next)
    {
        change?.Stop();
        look = next;
        look.Paint(camera, sun, sea, sky);
    }

    /// <summary>From one light into the other, as in the evening.</summary>
    public Tween TurnTo(SkyLook next, float seconds)
    {
        change?.Stop();
        SkyLook old = look;
        return change = this.Animate(seconds, share => (look = SkyLook.Mix(old, next, share)).Paint(camera, sun, sea, sky));
    }
}
