namespace Kestrane.Ombrix;

/// <summary>A pooled effect of one or more kinds of particles.</summary>
public sealed class PoolabeParticle : Poolable
{
    [SceneData] internal Particles particleSystem = null!;

    public readonly SceneEvent OnActivate = new();

    private float addedLife;

    public float GetLiveTime() => particleSystem.MaxLifetime;

    public override void Activate(float extraLife)
    {
        Lengthen(extraLife);
        base.Activate(extraLife);
        OnActivate.Raise();
    }

    public override void Return()
    {
        particleSystem.Stop(clear: true);
        Lengthen(-addedLife);
        base.Return();
    }

    private void Lengthen(float seconds)
    {
        addedLife += seconds;
        foreach (Particles each in SceneObject.GetAllBelow<Particles>())
            each.MaxLifetime += seconds;
    }
}
