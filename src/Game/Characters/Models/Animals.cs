namespace Kestrane.Ombrix;

internal static class Animals
{
    private static readonly Color white = new(255, 250, 242), ink = new(64, 54, 70), cream = new(255, 240, 214);
    private static readonly Color fox = new(246, 134, 48), bear = new(164, 104, 62), rabbit = new(238, 226, 222), cat = new(255, 192, 86);
    private static readonly Color raccoon = new(150, 146, 156), lion = new(250, 184, 80), pig = new(255, 172, 184), frog = new(112, 196, 82);

    public static AnimalLook Fox() => new()
    {
        Fur = fox,
        Belly = white,
        Clothes = Paint.Blue,
        Helmet = Paint.Yellow,
        Ear = Pointed(fox, ink),
        Tail = Brush(fox, white),
        Snout = Snouts.Pointed(white),
        Habit = Habits.LiftHelmet,
    };

    public static AnimalLook Bear() => new()
    {
        Fur = bear,
        Belly = cream,
        Clothes = Paint.Red,
        Helmet = new Color(255, 255, 250),
        Ear = Round(bear, cream),
        Tail = Pompom(bear),
        Snout = Snouts.Broad(cream),
        Habit = Habits.Yawn,
    };

    public static AnimalLook Rabbit() => new()
    {
        Fur = rabbit,
        Belly = white,
        Clothes = Paint.Purple,
        Helmet = Paint.Pink,
        Ear = new Mesh().Add(Forms.Ball(0.09f, 0.56f, rabbit, segments: 12), default)
            .Add(Forms.Ball(0.05f, 0.42f, Paint.Pink, segments: 10), new(0f, 0.07f, 0.05f)),
        EarTilt = 14f,
        Tail = Pompom(white),
        Snout = Snouts.Soft(white, hasTeeth: true),
        Habit = Habits.Hop,
    };

    public static AnimalLook Panda() => new()
    {
        Fur = white,
        Belly = white,
        Clothes = Paint.Leaf,
        Helmet = Paint.Orange,
        Patches = ink,
        Ear = Round(ink, ink),
        Tail = Pompom(ink),
        Snout = Snouts.Broad(white),
        Habit = Habits.Sway,
    };

    public static AnimalLook Cat() => new()
    {
        Fur = cat,
        Belly = white,
        Clothes = Paint.Teal,
        Helmet = Paint.Sky,
        Ear = Pointed(cat, Paint.Pink),
        Tail = Solids.Rail(0.045f, cat, default, new(0f, 0.06f, -0.18f), new(0f, 0.24f, -0.3f), new(0f, 0.44f, -0.28f))
            .Add(Forms.Ball(0.055f, 0.1f, white, segments: 8), new(0f, 0.4f, -0.28f)),
        Snout = Snouts.Soft(white),
        Habit = Habits.Wash,
    };

    public static AnimalLook Raccoon() => new()
    {
        Fur = raccoon,
        Belly = white,
        Clothes = Paint.Teal,
        Helmet = Paint.Red,
        Patches = ink,
        Ear = Round(raccoon, white),
        Tail = Brush(raccoon, ink),
        Snout = Snouts.Pointed(white),
        Habit = Habits.Plot,
    };

    public static AnimalLook Lion() => new()
    {
        Fur = lion,
        Belly = cream,
        Clothes = Paint.Navy,
        Helmet = Paint.Leaf,
        Ear = new Mesh().Add(Round(lion, cream), default).Add(Forms.Ball(0.2f, 0.4f, bear, segments: 10), new(0.04f, -0.34f, -0.08f)),
        Tail = Solids.Rail(0.035f, lion, default, new(0f, 0.02f, -0.2f), new(0f, 0.16f, -0.36f))
            .Add(Forms.Ball(0.08f, 0.16f, bear, segments: 8), new(0f, 0.12f, -0.38f)),
        Snout = Snouts.Broad(cream, new Color(150, 84, 60)),
        Habit = Habits.Roar,
    };

    public static AnimalLook Pig() => new()
    {
        Fur = pig,
        Belly = new Color(255, 140, 160),
        Clothes = Paint.Sky,
        Helmet = Paint.Purple,
        Ear = Pointed(pig, Paint.Rose),
        EarTilt = 50f,
        Tail = Pompom(pig),
        Snout = Snouts.Disc(new Color(255, 132, 154)),
        Habit = Habits.Sneeze,
    };

    public static AnimalLook Frog() => new()
    {
        Fur = frog,
        Belly = new Color(226, 244, 160),
        Clothes = Paint.Yellow,
        Helmet = Paint.Blue,
        Ear = new Mesh(),
        EyesOnTop = FrogEyes(),
        Snout = Snouts.Smile(new Color(226, 244, 160)),
        Habit = Habits.Leap,
    };

    /// <summary>The eyes sit above the rim of the helmet.</summary>
    private static Mesh FrogEyes()
    {
        Mesh eyes = new();
        foreach (float side in (float[])[-1f, 1f])
            eyes.Add(Forms.Ball(0.135f, 0.25f, frog, segments: 14), new(side * 0.19f, -0.13f, 0f))
                .Add(Forms.Ball(0.115f, 0.22f, white, Color.White, 14), new(side * 0.19f, -0.105f, 0.045f))
                .Add(Forms.Ball(0.064f, 0.13f, ink, segments: 12), new(side * 0.18f, -0.06f, 0.115f))
                .Add(Forms.Ball(0.021f, 0.042f, Color.White, segments: 8), new(side * 0.18f + 0.02f, 0.015f, 0.17f));
        return eyes;
    }

    private static Mesh Pointed(Color fur, Color tip) =>
        new Mesh().Lathe(12, (0.12f, -0.04f, fur), (0.085f, 0.12f, fur), (0.03f, 0.24f, tip), (0f, 0.27f, tip));

    private static Mesh Round(Color fur, Color inner) =>
        Forms.Ball(0.12f, 0.2f, fur, segments: 14).Add(Forms.Ball(0.07f, 0.13f, inner, segments: 10), new(0f, 0.035f, 0.075f));

    private static Mesh Pompom(Color fur) => Forms.Ball(0.1f, 0.18f, fur, segments: 12);

    /// <summary>A thick tail whose tip has another colour.</summary>
    private static Mesh Brush(Color fur, Color tip) => new Mesh().Add(
        new Mesh().Lathe(14, (0f, 0f, fur), (0.07f, 0.05f, fur), (0.135f, 0.22f, fur), (0.13f, 0.34f, fur),
            (0.125f, 0.36f, tip), (0.08f, 0.48f, tip), (0f, 0.54f, tip)),
        default, new Vector3(-58f, 0f, 0f));
}
