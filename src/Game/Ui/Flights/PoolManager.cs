namespace Kestrane.Ombrix;

/// <summary>
/// Hands out copies of one template in turn. When all have been made the oldest comes again, whether or not it is still seen.
/// </summary>
public sealed class PoolManager : Component
{
    [SceneData] internal ILayout<Component> template = null!;

    /// <summary>The ring has one fewer, but at least one.</summary>
    [SceneData] internal int NoOfObjectsToBeCreated = 30;
    [SceneData] internal string NameToAppend = "";

    private readonly List<SceneObject> AllObjects = [];
    private int SlectedIndex;

    /// <summary>The next one, shown.</summary>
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
