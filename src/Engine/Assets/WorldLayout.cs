namespace Kestrane.Engine;

public abstract class WorldLayout<TView> : Layout<TView> where TView : Component, new()
{
    protected abstract void Build(Transform root, TView view);

    private protected override void BuildView(TView view) => Build(view.Transform, view);
}
