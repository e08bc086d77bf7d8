namespace Kestrane.Ombrix;

/// <summary>Each animal's idle animation. Time runs from 0 to 1, and the animal stands at ease at both ends.</summary>
internal static class Habits
{
    public const float SECONDS = 2.2f;

    private static readonly Curve held = new((0f, 0f), (0.16f, 1f), (0.8f, 1f), (1f, 0f));

    /// <summary>Lifts its helmet to greet the player.</summary>
    public static FigurePose LiftHelmet(float t)
    {
        float up = held.At(t);
        return new()
        {
            RightArm = 16f * up,
            RightArmOut = (106f + 14f * MathF.Sin(t * 25f)) * up,
            Hat = 0.08f * up,
            Lean = 6f * up,
            HeadRoll = 12f * up,
            Mouth = 0.5f * up,
            Tail = 30f * MathF.Sin(t * 25f),
        };
    }

    public static FigurePose Yawn(float t)
    {
        float up = held.At(t);
        return new()
        {
            ArmsOut = 132f * up,
            Squash = -0.09f * up,
            HeadPitch = -20f * up,
            Mouth = 1.1f * up,
            Lids = up,
            Hat = 0.03f * up,
        };
    }

    /// <summary>Hops three times on the spot, and its ears follow.</summary>
    public static FigurePose Hop(float t)
    {
        float hop = t < 0.75f ? MathF.Abs(MathF.Sin(t / 0.25f * MathF.PI)) : 0f;
        return new()
        {
            Lift = 0.26f * hop,
            Squash = 0.08f * (0.3f - hop) * held.At(t),
            LeftArm = 60f * hop,
            RightArm = 60f * hop,
            Hat = 0.04f * hop,
            Mouth = 0.5f * hop,
        };
    }

    public static FigurePose Sway(float t)
    {
        float beat = MathF.Sin(t * 4f * MathF.Tau) * held.At(t);
        return new()
        {
            Tilt = 9f * beat,
            HeadRoll = 13f * beat,
            LeftArm = 46f * held.At(t),
            RightArm = 46f * held.At(t),
            Lift = 0.03f * beat * beat,
            Lids = 0.85f * held.At(t),
        };
    }

    /// <summary>Washes behind an ear.</summary>
    public static FigurePose Wash(float t)
    {
        float up = held.At(t), rub = MathF.Sin(t * 6f * MathF.Tau);
        return new()
        {
            RightArm = (138f + 16f * rub) * up,
            RightArmOut = -14f * up,
            HeadRoll = (16f + 4f * rub) * up,
            HeadPitch = 8f * up,
            Lids = up,
            Tail = 30f * MathF.Sin(t * 9f),
        };
    }

    /// <summary>Looks left and right, and rubs its hands.</summary>
    public static FigurePose Plot(float t)
    {
        float up = held.At(t);
        return new()
        {
            HeadYaw = 46f * MathF.Sin(t * MathF.Tau) * up,
            LeftArm = 76f * up,
            RightArm = 76f * up,
            ArmsOut = (-24f + 7f * MathF.Sin(t * 9f * MathF.Tau)) * up,
            Lean = 10f * up,
            Eyes = 0.4f * up,
        };
    }

    public static FigurePose Roar(float t)
    {
        float breath = t < 0.3f ? t / 0.3f : 0f, roar = t < 0.3f ? 0f : held.At((t - 0.3f) / 0.7f);
        return new()
        {
            Squash = -0.07f * breath,
            HeadPitch = -12f * breath + 6f * roar,
            Lean = 14f * roar,
            ArmsOut = 58f * roar,
            Mouth = 1.5f * roar,
            HeadRoll = 3f * MathF.Sin(t * 70f) * roar,
            Hat = 0.05f * roar,
        };
    }

    /// <summary>Sneezes, and its helmet flies up.</summary>
    public static FigurePose Sneeze(float t)
    {
        float before = t < 0.6f ? t / 0.6f : 0f, after = t < 0.6f ? 0f : 1f - (t - 0.6f) / 0.4f;
        return new()
        {
            HeadPitch = -24f * before + 30f * after,
            Mouth = 0.7f * before + after,
            Lids = MathF.Max(before, after),
            Lean = -8f * before + 16f * after,
            ArmsOut = 26f * after,
            Hat = 0.34f * after * MathF.Sin(MathF.Min(1f, (1f - after) * 2f) * MathF.PI),
            Lift = 0.06f * after,
        };
    }

    /// <summary>Jumps as high as its own height.</summary>
    public static FigurePose Leap(float t)
    {
        float crouch = t < 0.3f ? t / 0.3f : 0f, air = t is >= 0.3f and < 0.7f ? MathF.Sin((t - 0.3f) / 0.4f * MathF.PI) : 0f;
        float landed = t >= 0.7f ? 1f - (t - 0.7f) / 0.3f : 0f;
        return new()
        {
            Lift = 0.72f * air,
            Squash = 0.24f * crouch - 0.16f * air + 0.18f * landed * MathF.Cos(landed * 8f),
            ArmsOut = 70f * air,
            LeftLeg = 30f * air,
            RightLeg = -30f * air,
            Mouth = air,
            Hat = 0.12f * air,
        };
    }
}
