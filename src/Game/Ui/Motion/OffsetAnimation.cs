namespace Kestrane.Ombrix;

/// <summary>Gives a number of the animator a new value each time it is shown, so that copies of the same animation don't run in step.</summary>
public sealed class OffsetAnimation : Component
{
    [SceneData] internal string _amimationTrigger = "";

    public override void Enabled()
    {
        base.Enabled();
        SceneObject.Get<Animator>()?.SetNumber(_amimationTrigger, Luck.NextSingle());
    }
}
