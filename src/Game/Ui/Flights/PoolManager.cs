namespace Kestrane.Ombrix;

/// <summary>Hands out a fixed number of copies in turn. When all are in use, the oldest is reused even if it is visible.</summary>
public sealed class PoolManager : Component
{
    [SceneData] internal ILayout<Component> template = null!;

    /// <summary>The pool creates one fewer, but at least one.</summary>
    [SceneData] internal int NoOfObjectsToBeCreated = 30;
    [SceneData] internal string NameToAppend = "";

    private readonly List<SceneObject> AllObjects = [];
    private int SlectedIndex;

    public SceneObject GetPoolObject()
    {
        SceneObject selected;
        if (AllObjects.Count < Math.Max(NoOfObjectsToBeCreated - 1, 1))
        {
            AllObjects.Add(selected = this.Add(template).SceneObject);
        }
        else
        {
            selected = AllObjects[SlectedIndex];
            SlectedIndex = (SlectedIndex + 1) % AllObjects.Count;
        }

        selected.Name = NameToAppend;
        selected.SetActive(true);
        return selected;
    }
}
