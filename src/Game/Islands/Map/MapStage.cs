namespace Kestrane.Ombrix;

/// <summary>The sea in which the islands of the map lie, seen from above, and the character who travels there.</summary>
public sealed class MapStage : Component
{
    private const float SPEED = 2.1f;
    private const float FACES_PLAYER = 180f;

    /// <summary>The point that is shown in the middle of the picture.</summary>
    [SceneData] internal Transform focus = null!;
    [SceneData] internal MeshView sea = null!;
    [SceneData] internal Light sun = null!;
    [SceneData] internal Camera view = null!;
    [SceneData] internal CharacterManager traveller = null!;

    /// <param name="row">The row in the list, counted from its lower end.</param>
    internal void LookAt(float row) => focus.LocalPosition = new Vector3(0f, 0f, row * MapPath.STEP);

    internal void Paint(SkyLook look) => look.Paint(view, sun, sea);

    internal void PutTraveller(int position)
    {
        traveller.Transform.LocalPosition = MapPath.GetArrival(position);
        traveller.Transform.LocalAngles = new Vector3(0f, FACES_PLAYER, 0f);
    }

    /// <summary>Lets the character walk over the bridge to an island.</summary>
    internal async Task Travel(int position)
    {
        PutTraveller(position - 1);
        IReadOnlyList<Vector3> shore = MapPath.GetWayToBridge(position - 1);
        Vector3 end = MapPath.GetArrival(position), top = (shore[^1] + end) / 2f + new Vector3(0f, MapForms.RISE, 0f);
        Vector3[] way = [.. shore.Append(top).Append(end).Select(Transform.ToWorld)];

        Transform body = traveller.Transform;
        Vector3 before = body.Position;
        traveller.GetCurrentCharacter()?.OnStartMoving.Raise();
        await body.MoveThrough(way, FindLength(before, way) / SPEED, Curve.Linear).OnStep(() =>
        {
            Vector3 step = body.Position - before;
            before = body.Position;
            if (step.X != 0f || step.Z != 0f)
                body.LocalAngles = new Vector3(0f, float.RadiansToDegrees(MathF.Atan2(step.X, step.Z)), 0f);
        });

        if (!this.Exists())
            return;

        PutTraveller(position);
        traveller.GetCurrentCharacter()?.OnHitPerfect.Raise();
    }

    private static float FindLength(Vector3 start, IReadOnlyList<Vector3> way)
    {
        float length = 0f;
        foreach (Vector3 point in way)
        {
            length += Vector3.Distance(start, point);
            start = point;
        }

        return length;
    }
}
