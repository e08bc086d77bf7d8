namespace Kestrane.Ombrix;

/// <summary>The meshes for an attack: raft, catapult, pumpkin and shield.</summary>
internal static class AttackForms
{
    /// <summary>The place of the catapult's arm, and the place of the spoon relative to it.</summary>
    public static readonly Vector3 Axle = new(0f, 0.6f, 0f), Spoon = new(0f, -0.1f, -0.95f);

    /// <summary>A raft of logs, tied to two beams, with the pumpkins on it.</summary>
    public static Mesh Raft()
    {
        Mesh raft = new();
        for (int i = 0; i < 7; i++)
        {
            float x = (i - 3) * 0.34f, end = -1.25f - 0.1f * (i * 5 % 3);
            Color wood = i % 2 == 0 ? Paint.Wood : Paint.Wood.Lighter(0.16f);
            raft.Add(Solids.Stick(new(x, 0f, 1.3f), new(x, 0f, end), 0.175f, wood), default)
                .Add(Solids.Stick(new(x, 0f, end), new(x, 0f, end - 0.02f), 0.13f, Paint.PaleWood), default);
        }

        foreach (float z in (float[])[-0.95f, 0.95f])
            raft.Add(Solids.Stick(new(-1.25f, 0.17f, z), new(1.25f, 0.17f, z), 0.07f, Paint.DarkWood), default);

        Mesh pumpkins = Pumpkin().Add(Pumpkin(), new(0.3f, 0f, 0.1f))
            .Add(Pumpkin(), new(0.12f, 0.22f, 0.05f), new(0f, 40f, 14f));
        return raft.Add(pumpkins, new(-0.95f, 0.16f, -0.85f), default, 1.15f)
            .Add(Houses.Flag(1.5f, Paint.Orange), new(1.12f, 0.1f, 1.05f));
    }

    /// <summary>The catapult without its arm.</summary>
    public static Mesh Catapult()
    {
        Mesh side = Solids.Stick(new(0f, 0f, -0.5f), new(0f, 0.62f, 0f), 0.055f, Paint.Wood)
            .Add(Solids.Stick(new(0f, 0f, 0.5f), new(0f, 0.62f, 0f), 0.055f, Paint.Wood), default)
            .Add(Solids.Block(0.12f, 0.12f, 1.2f, Paint.DarkWood), default);
        return new Mesh().Add(side, new(-0.26f, 0f, 0f)).Add(side, new(0.26f, 0f, 0f))
            .Add(Solids.Stick(new(-0.36f, 0.6f, 0f), new(0.36f, 0.6f, 0f), 0.05f, Paint.Slate), default);
    }

    /// <summary>The catapult's arm, relative to its axle. It throws to the back when it turns about x.</summary>
    public static Mesh Arm() => Solids.Stick(new(0f, -0.06f, 0.34f), Spoon, 0.06f, Paint.PaleWood)
        .Add(Solids.Drum(0.14f, 0.1f, Paint.DarkWood, 0.22f), Spoon)
        .Add(Solids.Block(0.26f, 0.2f, 0.18f, Paint.Slate), new(0f, -0.16f, 0.34f));

    public static Mesh Pumpkin() => new Mesh()
        .Around(Forms.Ball(0.1f, 0.24f, new Color(226, 96, 24), Paint.Orange, 10), 8, 0.08f, 0f)
        .Add(Forms.Pole(0.025f, 0.09f, Paint.Leaf, 0.018f), new(0f, 0.2f, 0f), new(0f, 0f, 14f));

    /// <summary>A dome with ribs. Its radius is a metre.</summary>
    public static Mesh Shield()
    {
        Color low = new(40, 130, 250), high = new(170, 226, 255);
        Mesh shield = Houses.Dome(1f, 1f, low, high)
            .Add(Solids.Hoop(1f, 0.035f, Color.White, 48), new(0f, 0f, -1f), new(90f, 0f, 0f));
        for (int i = 0; i < 4; i++)
            shield.Add(Solids.Hoop(1f, 0.018f, Color.White, 48), new(0f, -1f, 0f), new(0f, 45f * i, 0f));
        return shield;
    }
}
