namespace Kestrane.Ombrix;

/// <summary>
/// Remembers a press on a scene's cross during a round. The cross turns grey, and the player leaves as soon as the round is over and they
/// have seen what it brought.
/// </summary>
internal sealed class EarlyExit : Component
{
    [SceneData] internal EventCanvas canvas = null!;
    [SceneData] internal Button cross = null!;

    public bool IsAwaited => !cross.IsInteractable;

    public override void Created()
    {
        base.Created();
        cross.OnLockedPress.Add(Await);
    }

    public override void Update(float deltaTime)
    {
        if (!IsAwaited || !canvas.controls.IsInteractable || canvas.popUps.OpenPopupsAmount > 0)
            return;

        cross.IsInteractable = true;
        cross.Click();
    }

    private void Await()
    {
        // Some scenes fade their controls out during a round. A press on the invisible cross doesn't count.
        if (canvas.controls.Alpha >= 1f)
            cross.IsInteractable = false;
    }
}
