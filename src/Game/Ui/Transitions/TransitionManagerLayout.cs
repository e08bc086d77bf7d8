namespace Kestrane.Ombrix;

/// <summary>For a canvas of its own, over all others. Events add a canvas for their scene, or make do with the common one.</summary>
internal sealed class TransitionManagerLayout : CanvasLayout<TransitionManager>
{
    protected override void Build(Rect root, TransitionManager manager)
    {
        root.Fill();
        manager.transitionCanvasContainer = root.With<TransitionCanvasContainer>();
        manager.transitionCanvasContainer.defaultTransitionCanvas = root.Add(new TransitionCanvasLayout());
        manager.transitionCanvasContainer.AddClouds("lightStep", "LiteMode");
    }
}
