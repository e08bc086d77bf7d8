namespace Kestrane.Ombrix;

/// <summary>The positions of a figure's parts: angles in degrees, lengths in metres, and shares from 0 to 1. All zero is standing at ease.</summary>
internal record struct FigurePose
{
    public float Lift, Squash, Lean, Tilt, Turn;
    public float HeadPitch, HeadYaw, HeadRoll;

    /// <summary>Angles from hanging down: forwards, and outwards.</summary>
    public float LeftArm, RightArm, ArmsOut;

    /// <summary>The angle of the right arm that is added to <see cref="ArmsOut"/>.</summary>
    public float RightArmOut;
    public float LeftLeg, RightLeg;
    public float Mouth, Eyes, Hat, Tail;

    /// <summary>How far the eyes are closed.</summary>
    public float Lids;

    public static FigurePose Lerp(in FigurePose from, in FigurePose to, float share) => new()
    {
        Lift = float.Lerp(from.Lift, to.Lift, share),
        Squash = float.Lerp(from.Squash, to.Squash, share),
        Lean = float.Lerp(from.Lean, to.Lean, share),
        Tilt = float.Lerp(from.Tilt, to.Tilt, share),
        Turn = float.Lerp(from.Turn, to.Turn, share),
        HeadPitch = float.Lerp(from.HeadPitch, to.HeadPitch, share),
        HeadYaw = float.Lerp(from.HeadYaw, to.HeadYaw, share),
        HeadRoll = float.Lerp(from.HeadRoll, to.HeadRoll, share),
        LeftArm = float.Lerp(from.LeftArm, to.LeftArm, share),
        RightArm = float.Lerp(from.RightArm, to.RightArm, share),
        ArmsOut = float.Lerp(from.ArmsOut, to.ArmsOut, share),
        RightArmOut = float.Lerp(from.RightArmOut, to.RightArmOut, share),
        LeftLeg = float.Lerp(from.LeftLeg, to.LeftLeg, share),
        RightLeg = float.Lerp(from.RightLeg, to.RightLeg, share),
        Mouth = float.Lerp(from.Mouth, to.Mouth, share),
        Eyes = float.Lerp(from.Eyes, to.Eyes, share),
        Hat = float.Lerp(from.Hat, to.Hat, share),
        Tail = float.Lerp(from.Tail, to.Tail, share),
        Lids = float.Lerp(from.Lids, to.Lids, share),
    };
}
