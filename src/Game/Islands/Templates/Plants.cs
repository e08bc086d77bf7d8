namespace Kestrane.Ombrix;

/// <summary>The meshes of trees, flowers and other plants.</summary>
internal static class Plants
{
    public static Mesh Tree(Color? leaf = null, float height = 1.1f)
    {
        Color green = leaf ?? Paint.Leaf;
        return Forms.Pole(0.08f, height * 0.5f, Paint.DarkWood, 0.055f)
            .Add(Forms.Ball(height * 0.36f, height * 0.62f, green, green.Lighter()), new Vector3(0f, height * 0.34f, 0f))
            .Add(Forms.Ball(height * 0.24f, height * 0.4f, green, green.Lighter(0.4f)),
            new Vector3(height * 0.2f, height * 0.32f, -height * 0.12f))
            .Add(Forms.Ball(height * 0.2f, height * 0.36f, green, green.Lighter(0.4f)),
            new Vector3(-height * 0.2f, height * 0.38f, -height * 0.08f));
    }

    public static Mesh Fir(float height = 1.3f, Color? leaf = null, bool hasSnow = false)
    {
        Color green = leaf ?? Paint.DarkLeaf, tip = hasSnow ? Paint.Snow : green.Lighter();
        Mesh fir = Forms.Pole(0.07f, height * 0.3f, Paint.DarkWood);
        for (int i = 0; i < 3; i++)
        {
            float width = height * (0.34f - 0.07f * i);
            fir.Add(new Mesh().Lathe(14, (0f, 0.04f, green.Darker()), (width, 0f, green),
                (width * 0.45f, height * 0.22f, hasSnow ? tip : green), (0f, height * 0.42f, tip)),
                new Vector3(0f, height * (0.2f + 0.2f * i), 0f));
        }

        return fir;
    }

    public static Mesh Palm(float height = 1.3f)
    {
        Mesh palm = new();
        Vector3 at = default;
        for (int i = 0; i < 5; i++)
        {
            Vector3 next = at + new Vector3(0.035f * i, height / 5f, 0f);
            palm.Add(Solids.Stick(at, next, 0.075f - 0.007f * i, i % 2 == 0 ? Paint.Wood : Paint.DarkWood), default);
            at = next;
        }

        // A palm has 28 of these parts, so each has as few triangles as possible.
        Mesh frond = new Mesh().Lathe(8, (0f, 0f, Paint.Leaf), (0.1f, 0.009f, Paint.Leaf), (0.13f, 0.025f, Forms.Mix(Paint.Leaf, Paint.Grass, 0.5f)),
            (0.1f, 0.041f, Paint.Grass), (0f, 0.05f, Paint.Grass));
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 7f);
            for (int part = 0; part < 4; part++)
            {
                float away = 0.1f + part * 0.14f;
                palm.Add(frond, at + new Vector3(cos * away, 0.05f - part * part * 0.022f, sin * away),
                    new Vector3(0f, -i * 360f / 7f, -part * 15f), 1f - part * 0.12f);
            }
        }

        return palm.Around(Forms.Ball(0.06f, 0.12f, Paint.DarkWood, segments: 8), 3, 0.08f, at.Y - 0.1f, start: 0.3f);
    }

    public static Mesh Bush(float size = 0.4f, Color? leaf = null)
    {
        Color green = leaf ?? Paint.Leaf;
        return Forms.Ball(size * 0.6f, size * 0.9f, green, green.Lighter())
            .Add(Forms.Ball(size * 0.42f, size * 0.66f, green, green.Lighter(0.4f)), new Vector3(size * 0.5f, 0f, 0f))
            .Add(Forms.Ball(size * 0.36f, size * 0.56f, green, green.Lighter(0.4f)),
            new Vector3(-size * 0.46f, 0f, -size * 0.1f));
    }

    public static Mesh Flower(Color petal, float height = 0.22f) => Forms.Pole(0.014f, height, Paint.Leaf)
        .Add(Forms.Ball(0.085f, 0.06f, petal, segments: 8), new Vector3(0f, height - 0.02f, 0f))
        .Add(Forms.Ball(0.035f, 0.05f, Paint.Yellow, segments: 7), new Vector3(0f, height + 0.015f, 0f));

    public static Mesh Mushroom(float height, Color cap) =>
        new Mesh().Lathe(14, (height * 0.2f, 0f, Paint.Cream), (height * 0.13f, height * 0.5f, Paint.White),
            (height * 0.14f, height * 0.6f, Paint.White))
            .Add(Houses.Dome(height * 0.5f, height * 0.46f, cap), new Vector3(0f, height * 0.54f, 0f))
            .Add(new Mesh().Lathe(16, (0f, 0.02f, Paint.Cream), (height * 0.5f, 0f, Paint.Cream)),
            new Vector3(0f, height * 0.53f, 0f))
            .Around(Forms.Ball(height * 0.08f, height * 0.06f, Paint.White, segments: 7), 5, height * 0.3f, height * 0.84f,
            40f);

    public static Mesh Cactus(float height = 0.8f)
    {
        Color green = Paint.Leaf;
        Mesh trunk = new Mesh().Capsule(height * 0.16f, height * 0.7f, green);
        Mesh arm = new Mesh().Capsule(height * 0.1f, height * 0.24f, green.Lighter(0.15f));
        return new Mesh().Add(trunk, new Vector3(0f, height * 0.48f, 0f))
            .Add(arm, new Vector3(height * 0.34f, height * 0.62f, 0f))
            .Add(arm, new Vector3(-height * 0.34f, height * 0.48f, 0f))
            .Add(Solids.Stick(new(-height * 0.34f, height * 0.42f, 0f), new(height * 0.34f, height * 0.56f, 0f),
            height * 0.09f, green), default)
            .Add(Plants.Flower(Paint.Pink, 0.04f), new Vector3(0f, height * 0.96f, 0f));
    }

    public static Mesh Rock(float size, Color? color = null)
    {
        Color stone = color ?? Paint.Stone;
        return Forms.Ball(size * 0.5f, size * 0.7f, stone.Darker(), stone.Lighter(), 7)
            .Add(Forms.Ball(size * 0.32f, size * 0.44f, stone.Darker(), stone, 6), new Vector3(size * 0.5f, 0f, size * 0.1f));
    }
}
