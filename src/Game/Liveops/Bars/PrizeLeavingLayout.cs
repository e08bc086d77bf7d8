namespace Kestrane.Ombrix;

/// <summary>A prize that jumps off its plate, and grows on its way to the middle of the screen, where it is taken.</summary>
internal sealed class PrizeLeavingLayout(string id) : CanvasLayout<UiMove>
{
    private const float SIZE = 200f, SECONDS = 0.45f;

    private static readonly Vector3 leap = new(0f, 520f, 0f);

    protected override void Build(Rect root, UiMove mover)
    {
        root.Fill().Order = 50;
        (mover.id, mover.movementTime, mover.destination) = (id, SECONDS, root.Transform);
        mover.offset = leap;
        mover.easeType = Curve.Smooth;
        mover.poolManage = root.With<PoolableManager>();
        mover.poolManage.poolAbles["Gift"] = new FlyingPictureLayout("Gift", SIZE);
        mover.OnStartMoving.Add(root.Sound("open").Play);
    }
}
