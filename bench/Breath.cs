namespace Kestrane.Bench;

/// <summary>Nothing on the board stands quite still.</summary>
internal sealed class Breath : Component
{
    private float height;

    public override void Started() => height = Transform.LocalPosition.Y;

    public override void Update(float deltaTime)
    {
        Vector3 place = Transform.LocalPosition;
        place.Y = height + 0.03f * (float)Math.Sin(Clock.GameTime * 3);
        Transform.LocalPosition = place;
    }
}
