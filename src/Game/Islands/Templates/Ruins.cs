namespace Kestrane.Ombrix;

/// <summary>What a raid leaves of a building: it leans, is black with soot, and smokes until it is repaired.</summary>
internal static class Ruins
{
    private static readonly Color soot = new(124, 104, 114);

    /// <summary>Black from the fire and white from the water.</summary>
    private static readonly Color[] smoke = [new(112, 102, 116, 215), new(158, 148, 160, 205), new(206, 198, 206, 190)];

    /// <param name="yaw">That the building has anyway.</param>
    public static Vector3 Lean(float yaw) => new(5f, yaw, -12f);

    public static Material Sooty(this Material clean)
    {
        Material sooty = clean.Copy();
        sooty.Color = soot;
        return sooty;
    }

    /// <summary>Beside the roof. It rises when it is played.</summary>
    public static Particles Smoke(this Transform building, float halfWidth, float height)
    {
        Particles rising = building.Add<Transform>("Smoke").Standing(halfWidth * 0.6f, height * 0.6f, 0f).Particles("smoke", burst: 6);
        (rising.Rate, rising.Colors, rising.Size, rising.MaxLifetime) = (8f, smoke, 0.6f, 2.2f);
        (rising.Gravity, rising.Speed, rising.Spread) = (-0.5f, 0.7f, 18f);
        return rising;
    }
}
