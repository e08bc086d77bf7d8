namespace Kestrane.Ombrix;

internal sealed class VirtualCursorLayout : CanvasLayout<VirtualCursorController>
{
    protected override void Build(Rect root, VirtualCursorController controller)
    {
        root.Fill();
        VirtualCursorConfig config = controller.config = root.Host.Assets.Load<VirtualCursorConfig>("VirtualCursor/Config").Result!;
        controller.idleSprite = root.Host.Assets.GetPicture(config.idleSprite);
        controller.clickSprite = root.Host.Assets.GetPicture(config.clickSprite);
        controller.cursor = root.Image(config.idleSprite).Sized(config.cursorSize, config.cursorSize).At(Spot.Middle).Hidden();
        controller.cursor.IgnoresPresses = true;
    }
}
