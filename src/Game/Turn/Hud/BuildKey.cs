namespace Kestrane.Ombrix;

/// <summary>Lets the space bar hold the build button like the pointer, whenever the pointer could press it.</summary>
internal sealed class BuildKey : Component
{
    [SceneData] internal PlayButton button = null!;

    private bool isHeld;

    public override void Update(float deltaTime)
    {
        if (isHeld && !Host.Input.IsDown(Keys.Space))
            Release();
        else if (!isHeld && Host.Input.WentDown(Keys.Space) && !Host.Input.IsTyping && Host.Input.CanPress(button))
        {
            isHeld = true;
            button.Press(default);
        }
    }

    public override void Disabled()
    {
        base.Disabled();
        Release();
    }

    private void Release()
    {
        if (!isHeld)
            return;

        isHeld = false;
        button.Release(default);
    }
}
