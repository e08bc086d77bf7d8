namespace Kestrane.Engine;

/// <summary>A view in the world.</summary>
public abstract class WorldLayout<TView> : Layout<TView> where TView : Component, new()
{
    protected abstract void Build(Transform root, TView view);

    private protected override void BuildView(TView view) => Build(view.Transform, view);
}
