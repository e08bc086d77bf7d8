namespace Kestrane.Ombrix;

/// <summary>Moves an effect from waypoint to waypoint, even while these move.</summary>
public sealed class ParticlePathFollower : Component
{
    /// <summary>The distance at which a waypoint counts as reached, in steps.</summary>
    private const float REACH = 1.1f;

    [SceneData] internal List<Rect> waypoints = [];
    [SceneData] internal float baseSpeed = 5f;
    [SceneData] internal bool loop = true;

    /// <summary>A factor for the speed along the whole path.</summary>
    [SceneData] internal Curve speedCurve = new((0f, 1f));

    private int currentWaypointIndex;
    private float dynamicSpeed = 1f;

    /// <summary>Starts towards the first waypoint from the current position.</summary>
    public void StartPath()
    {
        if (waypoints.Count == 0)
            return;

        currentWaypointIndex = 0;
        IsEnabled = true;
    }

    public void ClearWaypoints()
    {
        waypoints.Clear();
        currentWaypointIndex = 0;
    }

    public override void Update(float deltaTime)
    {
        if (waypoints.Count == 0)
            return;

        Vector3 target = waypoints[currentWaypointIndex].Position;
        Vector3 way = target - Transform.Position;
        float distance = way.Length();
        float step = baseSpeed * dynamicSpeed * deltaTime;

        TurnTowards(target, step);
        UpdateDynamicSpeed(target, distance);
        if (distance <= step * REACH)
            SnapToWaypoint(target);
        else
            Transform.Position += way * (step / distance);
    }

    private void TurnTowards(Vector3 target, float share)
    {
        Quaternion before = Transform.Rotation;
        Transform.LookAt(target);
        Transform.Rotation = Quaternion.Slerp(before, Transform.Rotation, Math.Clamp(share, 0f, 1f));
    }

    private void UpdateDynamicSpeed(Vector3 target, float distance)
    {
        int count = waypoints.Count;
        float leg = Vector3.Distance(target, waypoints[(count + currentWaypointIndex - 1) % count].Position);

        // With a single waypoint, or two at the same position, the distance is 0.
        float left = leg > 0f ? distance / leg : 0f;
        dynamicSpeed = speedCurve.At((left + currentWaypointIndex) / count);
    }

    private void SnapToWaypoint(Vector3 target)
    {
        Transform.Position = target;
        if (++currentWaypointIndex < waypoints.Count)
            return;

        currentWaypointIndex = 0;
        IsEnabled = loop;
    }
}
