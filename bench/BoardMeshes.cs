namespace Kestrane.Bench;

/// <summary>The forms of a board like the game's.</summary>
internal static class BoardMeshes
{
    private static readonly Color stone = new(214, 184, 142), lightStone = new(238, 214, 174), darkStone = new(150, 118, 92);
    private static readonly Color rim = new(255, 246, 226), grass = new(126, 208, 66), lightGrass = new(164, 232, 92);
    private static readonly Color sand = new(250, 226, 170), wetSand = new(206, 170, 116);
    private static readonly Color leaf = new(52, 160, 92), lightLeaf = new(92, 196, 104), bark = new(136, 88, 56);
    private static readonly Color skin = new(255, 211, 168), shirt = new(255, 92, 92), cap = new(48, 128, 232), trousers = new(46, 76, 150);
    private static readonly Color ink = new(44, 34, 62), wood = new(236, 164, 92), darkWood = new(198, 120, 58);

    public static readonly Mesh Pillar = new Mesh().Lathe(
        40, (0.80f, -1f, darkStone), (0.78f, -0.1f, darkStone), (0.74f, 0.35f, stone), (0.70f, 1.02f, lightStone), (0.72f, 1.06f, rim),
        (0.84f, 1.10f, rim), (0.88f, 1.15f, rim), (0.89f, 1.30f, rim), (0.87f, 1.38f, rim), (0.82f, 1.42f, rim), (0.78f, 1.42f, rim),
        (0.76f, 1.42f, grass), (0.75f, 1.46f, grass), (0.70f, 1.49f, lightGrass), (0f, 1.51f, lightGrass));

    public static readonly Mesh Tree = new Mesh()
        .Lathe(12, (0.14f, -0.1f, bark), (0.09f, 0.5f, bark))
        .Lathe(20, (0f, 0.34f, leaf), (0.50f, 0.32f, leaf), (0.58f, 0.38f, leaf), (0.52f, 0.48f, leaf), (0.12f, 1.10f, lightLeaf), (0f, 1.12f, lightLeaf))
        .Lathe(20, (0f, 0.82f, leaf), (0.38f, 0.80f, leaf), (0.45f, 0.86f, leaf), (0.40f, 0.95f, leaf), (0.06f, 1.60f, lightLeaf), (0f, 1.62f, lightLeaf));

    public static readonly Mesh Rock = new Mesh().Lathe(
        9, (0.42f, -0.4f, darkStone), (0.44f, 0f, new Color(156, 152, 168)), (0.34f, 0.24f, new Color(186, 184, 198)), (0.16f, 0.36f, new Color(208, 206, 216)), (0f, 0.38f, new Color(214, 212, 222)));

    public static readonly Mesh Plank = new Mesh().Box(new Vector3(0.62f, 0.08f, 0.17f), 0.025f, wood);
    public static readonly Mesh DarkPlank = new Mesh().Box(new Vector3(0.62f, 0.08f, 0.17f), 0.025f, darkWood);

    public static readonly Mesh Builder = new Mesh()
        .Add(new Mesh().Capsule(0.17f, 0.12f, shirt), new(0f, 0.42f, 0f))
        .Add(new Mesh().Capsule(0.065f, 0.10f, trousers), new(-0.08f, 0.14f, 0f))
        .Add(new Mesh().Capsule(0.065f, 0.10f, trousers), new(0.08f, 0.14f, 0f))
        .Add(new Mesh().Capsule(0.05f, 0.14f, skin), new(-0.21f, 0.44f, 0.02f), new(0f, 0f, -24f))
        .Add(new Mesh().Capsule(0.05f, 0.14f, skin), new(0.21f, 0.44f, 0.02f), new(0f, 0f, 24f))
        .Add(new Mesh().Capsule(0.23f, 0f, skin), new(0f, 0.80f, 0f))
        .Add(new Mesh().Capsule(0.032f, 0.03f, ink), new(-0.085f, 0.77f, 0.215f))
        .Add(new Mesh().Capsule(0.032f, 0.03f, ink), new(0.085f, 0.77f, 0.215f))
        .Add(new Mesh().Capsule(0.035f, 0f, new Color(255, 160, 140)), new(-0.14f, 0.70f, 0.175f))
        .Add(new Mesh().Capsule(0.035f, 0f, new Color(255, 160, 140)), new(0.14f, 0.70f, 0.175f))
        .Add(new Mesh().Lathe(24, (0.25f, 0f, cap), (0.235f, 0.08f, cap), (0.17f, 0.17f, cap), (0f, 0.21f, cap)), new(0f, 0.89f, 0f), new(-10f, 0f, 0f))
        .Add(new Mesh().Box(new Vector3(0.26f, 0.03f, 0.14f), 0.014f, new Color(34, 100, 200)), new(0f, 0.93f, 0.24f), new(-8f, 0f, 0f));

    public static readonly Mesh Boat = new Mesh()
        .Box(new Vector3(0.5f, 0.26f, 1.1f), 0.12f, new Color(240, 84, 84))
        .Add(new Mesh().Box(new Vector3(0.42f, 0.05f, 0.98f), 0.02f, rim), new(0f, 0.13f, 0f))
        .Add(new Mesh().Capsule(0.025f, 0.9f, bark), new(0f, 0.55f, 0.05f))
        .Add(new Mesh().Box(new Vector3(0.02f, 0.55f, 0.55f), 0.01f, Color.White), new(0f, 0.66f, -0.24f));

    public static Mesh Island(float radius) => new Mesh().Lathe(
        56, (radius * 1.06f, -0.8f, wetSand), (radius * 1.02f, -0.12f, wetSand), (radius * 0.99f, 0.05f, sand), (radius * 0.94f, 0.12f, sand),
        (radius * 0.88f, 0.17f, grass), (radius * 0.85f, 0.28f, grass), (radius * 0.75f, 0.42f, lightGrass), (radius * 0.45f, 0.62f, lightGrass), (0f, 0.70f, lightGrass));
}
