namespace Kestrane.Ombrix;

/// <summary>A splinter of a bridge that broke.</summary>
internal sealed class SplinterLayout : WorldLayout<piecesExploder>
{
    private const float FALL_SECONDS = 0.9f;
    private const float DEPTH = 4f;

    private static readonly Vector3 size = new(0.16f, 0.05f, 0.07f);
    private static readonly Mesh form = new Mesh().Box(size, 0f, Paint.PaleWood);

    protected override void Build(Transform root, piecesExploder splinter)
    {
        splinter.destroyDelay = 0.8f;
        splinter.rb = root.With<Body>();
        splinter.rb.IsKinematic = true;
        splinter.feeler = root.With<Collider>();
        splinter.feeler.IsTrigger = true;
        splinter.feeler.Size = size;
        splinter.Col = root.With<Collider>();
        splinter.Col.Size = size;
        splinter.Col.IsEnabled = false;
        root.With<MeshView>().Mesh = form;

        float start = 0f;
        splinter.motion = root.With<Animator>();
        splinter.motion.State("Fall", FALL_SECONDS).At(0f, () => start = root.LocalPosition.Y)
            .Track(t => root.LocalPosition = root.LocalPosition with { Y = start - DEPTH * t }, Curve.InQuad)
            .Track(t => root.LocalAngles = new Vector3(500f * t, 300f * t, 0f));
        splinter.OnExplode.Add(Splash.Drops(root, 5).Play);
    }
}
