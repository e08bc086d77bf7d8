namespace Kestrane.Ombrix;

/// <summary>Mirrors an object, so that it looks to the other side.</summary>
public sealed class FlipObject : Component
{
    public void FlipX() => Transform.LocalScale *= new Vector3(-1f, 1f, 1f);

    public void SetFlipX(bool flipped)
    {
        if (flipped != Transform.LocalScale.X < 0f)
            FlipX();
    }
}
