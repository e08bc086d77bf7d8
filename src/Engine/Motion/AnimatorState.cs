namespace Kestrane.Engine;

public sealed class AnimatorState
{
    /// <summary>
    /// <paramref name="pose"/> gets the curve's value every frame, from the start of the state to its end. For a part of it,
    /// give a curve of points.
    /// </summary>
    public AnimatorState Track(Action<float> pose, Curve? curve = null) => throw null!;

    /// <summary>Happens each time the state gets there.</summary>
    public AnimatorState At(float seconds, Action happening) => throw null!;
    public AnimatorState Loop() => throw null!;

    /// <summary>What plays when it has ended; without it the last pose stays.</summary>
    public AnimatorState Then(string state) => throw null!;

    /// <summary>For wiring: <c>view.OnHit.Add(hit.Play)</c>.</summary>
    public void Play() { }
}
