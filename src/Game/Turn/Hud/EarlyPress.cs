namespace Kestrane.Ombrix;

/// <summary>
/// Remembers a press on the build button that comes shortly before the next turn can start, and starts that turn as soon as possible, unless
/// something lies on the button by then.
/// </summary>
internal sealed class EarlyPress : Component
{
    [SceneData] internal PlayButton button = null!;

    private bool isWaiting;

    public override void Created()
    {
        base.Created();
        button.OnButtonDownNotInteractable.Add(() => isWaiting = true);
    }

    public override void Update(float deltaTime)
    {
        if (!isWaiting)
            return;

        bool isHeld = Host.Input.Pointer.IsDown || Host.Input.IsDown(Keys.Space);
        isWaiting = isHeld && !button.isInteractable;
        if (isHeld && button.isInteractable && Host.Input.CanPress(button))
            button.Press(Host.Input.Pointer.Position);
    }

    public override void Disabled()
    {
        base.Disabled();
        isWaiting = false;
    }
}
