namespace Kestrane.Ombrix;

/// <summary>A piece whose fall is animated until it reaches the area below the board. There, it is blown away.</summary>
public sealed class piecesExploder : Component
{
    private const string FAIL_AREA = "FailArea";
    private const float RADIUS = 30f;
    private const float ASIDE = 2f;

    [SceneData] internal Body rb = null!;

    [SceneData] internal Collider feeler = null!;

    /// <summary>Disabled until the piece has reached that area.</summary>
    [SceneData] internal Collider Col = null!;
    [SceneData] internal Animator motion = null!;
    [SceneData] internal float explosionForce = 170f;

    /// <summary>Seconds for which the piece stays visible after that.</summary>
    [SceneData] internal float destroyDelay;

    public readonly SceneEvent OnExplode = new();

    private bool isBlown;

    public override void Created()
    {
        base.Created();
        feeler.OnEnter.Add(Enter);
    }

    private void Enter(Collider other)
    {
        if (isBlown || other.SceneObject.Tag != FAIL_AREA)
            return;

        isBlown = true;
        motion.IsEnabled = false;
        Col.IsEnabled = true;
        rb.IsKinematic = false;

        // The blast comes from a little below and beside the piece, so that it flies up and away.
        Random random = Luck;
        Vector3 center = new(ASIDE * (2f * random.NextSingle() - 1f), -random.Next(1, 3), ASIDE * (2f * random.NextSingle() - 1f));
        rb.Blast(explosionForce, Transform.Position + center, RADIUS);
        OnExplode.Raise();
        StartRoutine(Vanish());
    }

    private IEnumerator<Wait> Vanish()
    {
        yield return Wait.Seconds(destroyDelay);
        SceneObject.Destroy();
    }
}
