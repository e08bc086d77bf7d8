namespace Kestrane.Ombrix;

/// <summary>Moves the camera's focus after the character, and keeps room for the buttons.</summary>
internal sealed class BoardView : Component
{
    /// <summary>The speed of the focus: after t seconds, e^(-NIMBLENESS * t) of its distance is left.</summary>
    private const float NIMBLENESS = 7f;

    /// <summary>The focus jumps over longer distances, in metres, as the character is then at another level's start.</summary>
    private const float LONGEST_LOOK = 8f;

    /// <summary>Widths of windows, as shares of their heights.</summary>
    private const float SLIM = 9f / 16f, WIDE = 2f / 3f;

    /// <summary>The character may jump from place to place, so the camera follows the focus, which moves there smoothly.</summary>
    [SceneData] internal Transform player = null!, focus = null!;

    /// <summary>Keeps the lower corner free for the buttons.</summary>
    [SceneData] internal Transform room = null!;
    [SceneData] internal Vector3 roomInSlim, roomInWide;

    public override void LateUpdate(float deltaTime)
    {
        bool isNewBeginning = Vector3.Distance(player.Position, focus.Position) > LONGEST_LOOK;
        focus.Position = Vector3.Lerp(player.Position, focus.Position, isNewBeginning ? 0f : MathF.Exp(-NIMBLENESS * deltaTime));

        Vector2 window = Host.App.WindowSize;
        float width = Math.Clamp((window.X / window.Y - SLIM) / (WIDE - SLIM), 0f, 1f);
        room.LocalPosition = Vector3.Lerp(roomInSlim, roomInWide, width);
    }
}
