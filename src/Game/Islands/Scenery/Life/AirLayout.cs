namespace Kestrane.Ombrix;

/// <summary>The gulls and the drifting particles in the air around the character.</summary>
internal sealed class AirLayout(Drift? drift, bool hasGulls = true) : WorldLayout<FollowCamera>
{
    private const int GULLS = 3;

    private const float MIDDLE = 1.2f;
    private const float SECONDS = 4f;

    private static readonly Vector3 reach = new(6f, 3f, 6f);

    protected override void Build(Transform root, FollowCamera air)
    {
        air.Follow(root.Host.Scenes.Find<PlayerController>(includeHidden: true)!.Transform);
        if (hasGulls)
            AddGulls(root);
        if (drift != null)
            AddDrift(root, drift);
    }

    private static void AddGulls(Transform root)
    {
        Transform flock = root.Add<Transform>("Flock").Standing(-4f, 3.4f, 4f);
        for (int i = 0; i < GULLS; i++)
            flock.Add<Gull>().start = i * 1.3f + i * i * 2f;
    }

    private static void AddDrift(Transform root, Drift drift)
    {
        Particles all = root.Add<Transform>("Drift").Standing(-1f, MIDDLE, 1f).Particles(drift.Picture, burst: (int)(drift.Rate * SECONDS));
        (all.Size, all.Rate, all.Colors, all.IsGlowing) = (drift.Size, drift.Rate, drift.Colors, drift.IsGlowing);
        (all.MinLifetime, all.MaxLifetime, all.Reach) = (SECONDS * 0.6f, SECONDS * 1.4f, reach);

        // The drag soon limits the particles to a constant speed.
        (all.Speed, all.Spread, all.Gravity, all.Drag) = (0.5f, 180f, drift.Fall, 1f);
        all.PlaysWhenShown = true;
    }
}
