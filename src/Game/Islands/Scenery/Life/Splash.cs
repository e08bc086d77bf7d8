namespace Kestrane.Ombrix;

/// <summary>The drops that rise when something falls into the water.</summary>
internal static class Splash
{
    public static Particles Drops(Component parent, int burst)
    {
        Particles drops = parent.Particles("dot", burst);
        (drops.Size, drops.Speed, drops.Spread, drops.Color) = (0.13f, 3.6f, 38f, new Color(226, 248, 255));
        (drops.MinLifetime, drops.MaxLifetime) = (0.35f, 0.7f);
        return drops;
    }
}
