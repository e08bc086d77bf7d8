namespace Kestrane.Engine;

/// <summary>
/// Holds back the steps of everything that layouts make, until the outermost one is done. Then all fields must be filled.
/// </summary>
internal sealed class Builds(GameHost host)
{
    private int depth;
    private List<SceneObject> changed = [];
    private List<Component> made = [];

    public bool IsBuilding => depth > 0;

    /// <summary>Another number for every outermost build.</summary>
    public int Current { get; private set; }

    public void Begin()
    {
        if (depth++ == 0)
            Current++;
    }

    public void End()
    {
        if (--depth > 0)
            return;

        // The steps may build more.
        List<SceneObject> toRun = changed;
        List<Component> toCheck = made;
        changed = [];
        made = [];

        foreach (Component component in toCheck)
            Check(component);

        foreach (SceneObject sceneObject in toRun)
            sceneObject.CreateBelow();

        foreach (SceneObject sceneObject in toRun)
            sceneObject.EnableBelow();
    }

    /// <summary>For an object that was made, shown, hidden or changed while something is built.</summary>
    public void RunStepsAtEnd(SceneObject sceneObject) => changed.Add(sceneObject);

    public void Watch(Component component)
    {
        if (IsBuilding && component.Kind.FieldsToFill.Length > 0)
            made.Add(component);
    }

    private void Check(Component component)
    {
        if (component.SceneObject.IsDestroyed)
            return;

        foreach (FieldInfo field in component.Kind.FieldsToFill)
        {
            if (field.GetValue(component) == null)
                host.Report($"The layout of {component.SceneObject.Name} leaves {component.GetType().Name}.{field.Name} empty");
        }
    }
}
