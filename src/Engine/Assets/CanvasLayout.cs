namespace Kestrane.Engine;

public abstract class CanvasLayout<TView> : Layout<TView> where TView : Component, new()
{
    /// <summary>What all views of a kind share, such as a popup's panel. Returns the rectangle that Build gets.</summary>
    protected virtual Rect Frame(Rect root, TView view) => root;
    protected abstract void Build(Rect root, TView view);

    private protected override void BuildView(TView view) => Build(Frame(view.Rect, view), view);
}
