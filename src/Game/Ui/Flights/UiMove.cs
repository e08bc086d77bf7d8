namespace Kestrane.Ombrix;

/// <summary>Lets rewards fly to their counter: a few pictures, one after the other. An action is called for each arrival.</summary>
public class UiMove : Component
{
    /// <summary>Keeps a picture visible for a moment after its arrival.</summary>
    private const float REST_SECONDS = 0.1f;

    /// <summary>The angle between successive pictures, so that they spread in different directions.</summary>
    private const float SPREAD_ANGLE = 2.4f;

    /// <summary>Identifies the flight among several.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Transform? origin;
    [SceneData] public Transform? destination;

    /// <summary>Added to the target. If they differ, a picture flies past the first point to the second.</summary>
    [SceneData] internal Vector3 offset, destinationOffset;

    /// <summary>How far the pictures spread before they leave; 0 lets them fly straight off.</summary>
    [SceneData] internal float spread;
    [SceneData] internal Curve easeType = Curve.Smooth;
    [SceneData] internal float movementTime = 0.6f;

    /// <summary>Seconds between two launches.</summary>
    [SceneData] internal float rateOfNew = 0.06f;
    [SceneData] internal float waitBeforAllMove, waitBeorMove, timeToDistroyAfterMoveEnd, poolingDelay;

    /// <summary>False leaves the pictures where they arrived.</summary>
    [SceneData] internal bool disableOnReset = true;

    /// <summary>Shows all pictures at their start before the first one leaves.</summary>
    [SceneData] internal bool instantiateAllBeforeMove;

    /// <summary>Turns each picture's upper edge towards <see cref="looktarget"/>.</summary>
    [SceneData] internal bool rotateTowardsTarget;

    /// <summary>False keeps the rotation from the picture's last flight.</summary>
    [SceneData] internal bool resetRotation = true;
    [SceneData] internal PoolableManager poolManage = null!;

    public readonly SceneEvent OnStartMoving = new(), OnOneFinish = new(), OnFinish = new();

    /// <summary>The number of pictures in the next flight.</summary>
    public long amountVfxDup { get; set; } = 1;
    public long oneAmountValue { get; set; }

    /// <summary>Called at every arrival. <see cref="OnFirstOne"/> is called at the first one of a flight.</summary>
    public Action? OneFinish { get; set; }
    public Action? OnFirstOne { get; set; }

    /// <summary>Null turns the pictures towards their target.</summary>
    public Transform? looktarget { get; set; }

    public string Id => id;
    public Vector3 Offset => offset;
    public Transform? Destination => destination;

    public void Init(Transform looktarget) => this.looktarget = looktarget;

    public void ChangeDestination(Transform newDestination) => destination = newDestination;

    /// <summary>For layouts, which attach it to events.</summary>
    public void MoveTo() => MoveToRoutine(null, null, null).Forget("Flying a prize");

    /// <summary>Completes when all launched pictures have arrived. Pictures without an origin of their own start from the first one.</summary>
    public async Task MoveToRoutine(IReadOnlyList<Vector3>? origins, Transform? destination, IReadOnlyList<Vector3>? offsets)
    {
        int count = (int)amountVfxDup;
        origins ??= [(origin ?? Transform).Position];
        Transform target = destination.Exists() ? destination : this.destination ?? Transform;

        await Clock.Delay(waitBeforAllMove, UntilDestroyed);
        OnStartMoving.Raise();

        List<Poolable?> waiting = [];
        for (int i = 0; instantiateAllBeforeMove && i < count; i++)
            waiting.Add(await TakeItem(Start(origins, i), target, ((i + 1) * rateOfNew) + poolingDelay));
        await Clock.Delay(poolingDelay, UntilDestroyed);

        List<Task> flights = [];
        bool isFirstOne = true;
        for (int i = 0; i < count; i++)
        {
            Poolable? item = instantiateAllBeforeMove ? waiting[i] : await TakeItem(Start(origins, i), target, extraLife: 0f);
            if (!item.Exists())
                continue;

            flights.Add(Fly(item, target, i < offsets?.Count ? offsets[i] : offset));
            await Clock.Delay(rateOfNew, UntilDestroyed);
        }
        await Task.WhenAll(flights);
        OnFinish.Raise();

        async Task Fly(Poolable item, Transform target, Vector3 offset)
        {
            await Move(item.Transform, flights.Count, target.Position, offset).OnStep(() => TurnToAim(item.Transform, target));
            Return(item).Forget("Returning a flown picture to its pool");

            OnOneFinish.Raise();
            OneFinish.Raise();
            if (isFirstOne)
            {
                isFirstOne = false;
                OnFirstOne.Raise();
            }
        }
    }

    /// <summary>Changes the pictures of this and all later flights.</summary>
    public Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images) => poolManage.ChangeImage(images);

    private static Vector3 Start(IReadOnlyList<Vector3> origins, int index) => origins[index < origins.Count ? index : 0];

    private Tween Move(Transform item, int number, Vector3 target, Vector3 offset)
    {
        List<Vector3> way = [];
        if (spread > 0f)
        {
            (float y, float x) = MathF.SinCos(number * SPREAD_ANGLE);
            way.Add(item.Position + (new Vector3(x, y, 0f) * spread));
        }
        way.Add(target + offset);
        if (offset != destinationOffset)
            way.Add(target + destinationOffset);
        return item.MoveThrough(way, movementTime, easeType).InRealTime();
    }

    private void TurnToAim(Transform item, Transform target)
    {
        Vector3 way = (looktarget.Exists() ? looktarget : target).Position - item.Position;
        if (rotateTowardsTarget && way != Vector3.Zero)
            item.LocalAngles = new Vector3(0f, 0f, float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
    }

    private async Task<Poolable?> TakeItem(Vector3 start, Transform target, float extraLife)
    {
        if (poolManage.GetFromPool() is not { } item)
            return null;

        item.Transform.Position = start;
        if (resetRotation)
            item.Transform.LocalAngles = Vector3.Zero;
        TurnToAim(item.Transform, target);
        item.Activate(extraLife);
        await Clock.Delay(waitBeorMove, UntilDestroyed);
        return item;
    }

    private async Task Return(Poolable item)
    {
        await Clock.GameDelay(timeToDistroyAfterMoveEnd + REST_SECONDS, UntilDestroyed);
        if (disableOnReset && item.Exists())
            item.Return();
    }
}
