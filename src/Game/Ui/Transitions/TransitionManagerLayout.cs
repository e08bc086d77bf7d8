namespace Kestrane.Ombrix;

/// <summary>The layout of a canvas over all others. Events can add a canvas for their scene, or use the common one.</summary>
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
