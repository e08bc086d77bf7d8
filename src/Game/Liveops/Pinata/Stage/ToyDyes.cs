namespace Kestrane.Ombrix;

/// <summary>Toys of one scene differ in their colours, and the last one is the finest.</summary>
internal static class ToyDyes
{
    /// <summary>What is paler, darker or more golden than that keeps its colour.</summary>
    private const float PALE = 0.2f, DARK = 0.3f, GOLDEN = 0.8f;
    private const float FIRST_GOLD = 30f, LAST_GOLD = 46f;

    /// <param name="first">From here to the last one, colours change: degrees on the wheel of colours.</param>
    /// <param name="ways">How far they go: one after the other is a palette, and the one at the end that of the last toy.</param>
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
        float sector = most == light.X ? (light.Y - light.Z) / range : most == light.Y ? 2f + (light.Z - light.X) / range : 4f + (light.X - light.Y) / range;
        return (sector * 60f + 360f) % 360f;
    }

    /// <summary>Of red, green or blue, by where that begins on the wheel.</summary>
    private static float Share(float hue, float turn)
    {
        float place = (hue + turn + 360f) % 360f / 60f;
        return Math.Clamp(MathF.Abs(place - 3f) - 1f, 0f, 1f);
    }
}
