namespace Kestrane.Engine;

/// <summary>
/// Builds a view as often as it is asked to: it is also the template of a row, a badge or a pooled effect.
/// The first steps of the components run when all is built and every field is filled.
/// </summary>
public abstract class Layout<TView> : ILayout<TView> where TView : Component, new()
{
    /// <summary>The object is called like the asset or, without one, like the class of the view.</summary>
    public TView Create(Transform parent) => Create(parent.SceneObject.Scene, parent);

    TView ILayout<TView>.Create(Scene scene, Transform? parent) => Create(scene, parent);

    private protected abstract void BuildView(TView view);

    private TView Create(Scene scene, Transform? parent)
    {
        string name = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? typeof(TView).Name;
        Builds builds = scene.Host.Builds;
        builds.Begin();
        try
        {
            TView view = SceneObject.Create<TView>(scene, parent, name);
            try
            {
                BuildView(view);
                return view;
            }
            catch
            {
                view.SceneObject.Destroy();
                throw;
            }
        }
        finally
        {
            builds.End();
        }
    }
}
