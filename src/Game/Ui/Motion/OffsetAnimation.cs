namespace Kestrane.Ombrix;

/// <summary>Gives a number of its animator another value at each showing, so that copies of one motion run out of step.</summary>
public sealed class OffsetAnimation : Component
{
    [SceneData] internal string _amimationTrigger = "";

    public override void Enabled()
    {
        base.Enabled();
        SceneObject.Get<Animator>()?.SetNumber(_amimationTrigger, Luck.NextSingle());
    }
}
