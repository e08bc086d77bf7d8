namespace Kestrane.Ombrix;

/// <summary>
/// The scene of an event: a canvas, and the world that the canvas puts behind itself.
/// <c>[Asset("Minigame-Dice")] class DiceSceneLayout() : EventSceneLayout&lt;DiceCanvas&gt;(new DiceCanvasLayout());</c>
/// </summary>
internal abstract class EventSceneLayout<T>(ILayout<T> canvas) : SceneLayout where T : EventCanvas
{
    /// <summary>The order below the game's popups and clouds.</summary>
    private const int ORDER = -1;

    protected override void Build(Scene scene) => scene.AddCanvas("Canvas", ORDER).Add(canvas);
}
