namespace Kestrane.Ombrix;

/// <summary>The colours of a scene's toys. Each toy has its own, and the last one the finest.</summary>
internal static class ToyDyes
{
    /// <summary>Colours that are paler, darker or closer to gold than this stay unchanged.</summary>
    private const float PALE = 0.2f, DARK = 0.3f, GOLDEN = 0.8f;
    private const float FIRST_GOLD = 30f, LAST_GOLD = 46f;

    /// <param name="first">The first hue that changes, in degrees. <paramref name="last"/> is the last one.</param>
    /// <param name="ways">The degrees by which hues are turned for each palette. The last one is for the last toy.</param>
    public static HitToy Dyed(this HitToy toy, HitState state, PinataData look, float first, float last, params ReadOnlySpan<float> ways)
    {
        float way = state.IsLast ? ways[^1] : ways[look.pinataColorDataIndex];
        if (way == 0f)
            return toy;

        foreach (MeshView part in toy.SceneObject.GetAllBelow<MeshView>())
            if (part != toy.light && !toy.holes.Contains(part.Transform))
                part.Mesh = part.Mesh!.Dyed(color => Turn(color, first, last, way));
        return toy;
    }

    private static Color Turn(Color color, float first, float last, float way)
    {
        float most = Math.Max(color.R, Math.Max(color.G, color.B)) / 255f, least = Math.Min(color.R, Math.Min(color.G, color.B)) / 255f;
        float range = most - least, strength = most == 0f ? 0f : range / most;
        if (strength < PALE || most < DARK)
            return color;

        float hue = FindHue(color, most, range);
        bool isGold = strength > GOLDEN && hue is > FIRST_GOLD and < LAST_GOLD;
        if (isGold || hue < first || hue > last)
            return color;

        Vector3 pure = new(Share(hue + way, 0f), Share(hue + way, 240f), Share(hue + way, 120f));
        return new Color(new Vector3(least) + range * pure) { A = color.A };
    }

    private static float FindHue(Color color, float most, float range)
    {
        Vector3 light = new Vector3(color.R, color.G, color.B) / 255f;
        float sector = most == light.X ? (light.Y - light.Z) / range
            : most == light.Y ? 2f + (light.Z - light.X) / range : 4f + (light.X - light.Y) / range;
        return (sector * 60f + 360f) % 360f;
    }

    /// <summary>Returns the share of red, green or blue in a hue, by where that colour begins on the wheel.</summary>
    private static float Share(float hue, float turn)
    {
        float place = (hue + turn + 360f) % 360f / 60f;
        return Math.Clamp(MathF.Abs(place - 3f) - 1f, 0f, 1f);
    }
}
