namespace Kestrane.Ombrix;

internal sealed class VirtualCursorLayout : CanvasLayout<VirtualCursorController>
{
    private const float SIZE = 96f;

    protected override void Build(Rect root, VirtualCursorController controller)
    {
        root.Fill();
        controller.config = root.Host.Assets.Load<VirtualCursorConfig>("VirtualCursor/Config").Result!;
        controller.idleSprite = root.Host.Assets.GetPicture("cursor");
        controller.clickSprite = root.Host.Assets.GetPicture("cursorPressed");
        controller.cursor = root.Image("cursor").Sized(SIZE, SIZE).At(Spot.Middle).Hidden();
        controller.cursor.IgnoresPresses = true;
    }
}
