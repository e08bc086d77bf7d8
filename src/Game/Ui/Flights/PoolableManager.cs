namespace Kestrane.Ombrix;

/// <summary>
/// Reuses copies of its templates: a hidden copy is free to be handed out again. Layouts with an asset name can be used as templates too.
/// </summary>
public class PoolableManager : Component
{
    /// <summary>The templates by their ids. The first one is the default.</summary>
    [SceneData] internal OrderedDictionary<string, ILayout<Poolable>> poolAbles = [];

    private readonly Dictionary<string, List<Poolable>> pool = [];
    private readonly Dictionary<string, IReadOnlyList<Dictionary<string, object?>>> images = [];

    /// <summary>Returns a free copy, or creates one. Null, and a report, when there is no such template.</summary>
    public Poolable? GetFromPool(string id = "")
    {
        id = NameTemplate(id);
        return pool.GetValueOrDefault(id)?.FindLast(copy => copy.Exists() && !copy.SceneObject.IsActive) ?? AddNew(id);
    }

    /// <summary>Changes the pictures of all copies of a template, including later ones.</summary>
    public async Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images, string id = "")
    {
        id = NameTemplate(id);
        this.images[id] = images;
        await Task.WhenAll(pool.GetValueOrDefault(id, []).OfType<IPoolableImageChanger>().Select(copy => copy.ChangeImage(images)));
    }

    private string NameTemplate(string id) => id.Length > 0 ? id : poolAbles.Keys.FirstOrDefault("");

    private ILayout<Poolable>? FindAsset(string name) =>
        Host.Assets.NamesOf<ILayout<Poolable>>().Contains(name) ? Host.Assets.Load<ILayout<Poolable>>(name).Result : null;

    private Poolable? AddNew(string id)
    {
        if ((poolAbles.GetValueOrDefault(id) ?? FindAsset(id)) is not { } template)
        {
            Host.Report($"[PoolableManager] No poolable found for id '{id}' on {SceneObject.Name}. "
                + "Check the poolAbles list for empty or mismatched entries.");
            return null;
        }

        Poolable copy = this.Add(template);
        copy.Hide();
        copy.Id = id;
        if (copy is IPoolableImageChanger changer && images.TryGetValue(id, out IReadOnlyList<Dictionary<string, object?>>? look))
            changer.ChangeImage(look).Forget("Changing a flying picture");

        if (!pool.TryGetValue(id, out List<Poolable>? copies))
            pool.Add(id, copies = []);
        copies.Add(copy);
        return copy;
    }
}
