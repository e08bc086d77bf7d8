/*
 * Pairs each name with the recipe for a Roamer: a mesh, a way of moving, a glow and a size. The
 * table itself builds no meshes; the first Get for a name does, and later calls for that name
 * receive the same Roamer object. The forms come from SkyLife and SeaLife, apart from the vessels,
 * which come from Boats and PiratesIsland.
 */
namespace Kestrane.Ombrix;

/// <summary>The animals and vehicles around islands, by the names that plans use.</summary>
internal static class Roamers
{
    private static readonly Color brown = new(150, 104, 66), yellow = new(255, 214, 84);

    /// <summary>
    /// Glow stays 0 and size stays 1 where an entry doesn't give them. A name written twice would
    /// not fail: the later entry would silently replace the earlier one.
    /// </summary>
    private static readonly Dictionary<string, Lazy<Roamer>> all = new()
    {
        ["seagull"] = Of(Gait.Flies, () => SkyLife.Bird(Paint.White, Paint.Slate)),
        ["dove"] = Of(Gait.Flies, () => SkyLife.Bird(Paint.White, Paint.White)),
        ["bird"] = Of(Gait.Flies, () => SkyLife.Bird(Paint.Blue, Paint.Blue.Lighter())),
        ["parrot"] = Of(Gait.Flies, () => SkyLife.Bird(Paint.Red, Paint.Yellow)),
        ["eagle"] = Of(Gait.Flies, () => SkyLife.Bird(brown, brown.Lighter())),
        ["owl"] = Of(Gait.Flies, () => SkyLife.Bird(brown.Lighter(), brown)),
        ["butterfly"] = Of(Gait.Flies, SkyLife.Butterfly),
        ["bee"] = Of(Gait.Flies, SkyLife.Bee),
        ["balloon"] = Of(Gait.Hovers, SkyLife.Balloon),
        ["snowflake"] = Of(Gait.Hovers, SkyLife.Snowflake, glow: 0.35f),
        ["ufo"] = Of(Gait.Hovers, SkyLife.Saucer, glow: 0.15f),
        ["comet"] = Of(Gait.Flies, SkyLife.Comet, glow: 0.8f),

        ["duck"] = Of(Gait.Swims, () => SeaLife.Waterfowl(yellow, neck: 0f)),
        ["swan"] = Of(Gait.Swims, () => SeaLife.Waterfowl(Paint.White, neck: 0.16f)),
        ["fish"] = Of(Gait.Leaps, () => SeaLife.Fish(Paint.Orange, Paint.White), size: 1.5f),
        ["koi"] = Of(Gait.Leaps, () => SeaLife.Fish(Paint.White, Paint.Red), size: 1.5f),
        ["dolphin"] = Of(Gait.Leaps, SeaLife.Dolphin, size: 1.4f),
        ["whale"] = Of(Gait.Swims, SeaLife.Whale),
        ["turtle"] = Of(Gait.Swims, SeaLife.Turtle, size: 1.25f),
        ["hippo"] = Of(Gait.Swims, SeaLife.Hippo, size: 1.15f),
        ["crocodile"] = Of(Gait.Swims, SeaLife.Crocodile),
        ["octopus"] = Of(Gait.Drifts, SeaLife.Octopus, size: 1.2f),
        ["crab"] = Of(Gait.Drifts, SeaLife.Crab, size: 1.15f),
        ["seal"] = Of(Gait.Drifts, SeaLife.Seal, size: 1.1f),
        ["penguin"] = Of(Gait.Drifts, SeaLife.Penguin, size: 1.1f),

        ["boat"] = Of(Gait.Swims, () => new Mesh().Add(Boats.All[0], default, default, 0.6f)),
        ["ship"] = Of(Gait.Swims, Boats.Steamer),
        ["galleon"] = Of(Gait.Swims, () => new Mesh().Add(PiratesIsland.PirateShip(), new(0f, -0.1f, 0f), new(0f, 90f, 0f), 0.45f)),
    };

    public static IEnumerable<string> Names => all.Keys;

    /// <summary>
    /// Throws KeyNotFoundException for a name that isn't in the table. Names can be read to check
    /// first, without building a mesh.
    /// </summary>
    public static Roamer Get(string name) => all[name].Value;

    /// <summary>
    /// Lazy runs the function once, even if several threads ask together. If the function throws,
    /// Lazy keeps the exception and throws it again on later calls.
    /// </summary>
    private static Lazy<Roamer> Of(Gait gait, Func<Mesh> makeForm, float glow = 0f, float size = 1f) =>
        new(() => new Roamer(makeForm(), gait) { Glow = glow, Size = size });
}
