namespace Kestrane.Ombrix;

/// <summary>The sky over the board, the sea below it, and the light between them.</summary>
public sealed class EnvironmentRenderSkyBox : EnvironmentAssetRender
{
    private const float CHANGE_SECONDS = 1.2f;

    [SceneData] internal MeshView sky = null!, sea = null!;
    [SceneData] internal Light sun = null!;

    /// <summary>The board's camera. Distant things fade into its background colour.</summary>
    [SceneData] internal Camera view = null!;

    /// <summary>Sky and sea follow this transform, so that the character never reaches their edge.</summary>
    [SceneData] internal Transform middle = null!;

    private SkyLook? look;
    private Tween? change;

    public override void Update(float deltaTime)
    {
        sky.Transform.Position = middle.Position;
        sea.Transform.Position = middle.Position with { Y = 0f };
    }

    /// <summary>Fades from the current light into the new one.</summary>
    protected override void Show(object? asset)
    {
        if (asset is not SkyLook next || next == look)
            return;

        change?.Stop();
        if (look is { } old)
            change = this.Animate(CHANGE_SECONDS, share => SkyLook.Mix(old, next, share).Paint(view, sun, sea, sky));
        else
            next.Paint(view, sun, sea, sky);
        look = next;
    }
}
