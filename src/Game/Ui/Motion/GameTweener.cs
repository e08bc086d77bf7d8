namespace Kestrane.Ombrix;

/// <summary>Lets objects grow to their size when their view starts.</summary>
public sealed class GameTweener : Component
{
    private const float SECONDS = 0.5f;

    [SceneData] internal Transform[] ForTweens = [];

    public override void Started()
    {
        base.Started();
        foreach (Transform each in ForTweens)
        {
            Vector3 size = each.LocalScale;
            each.Animate(SECONDS, t => each.LocalScale = size * t, Curve.InQuint);
        }
    }
}
