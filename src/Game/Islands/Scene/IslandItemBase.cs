using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A building on an island: what can be seen of it, and what can be pressed.</summary>
public abstract class IslandItemBase : Component
{
    /// <summary>"island_3_item_2": its last digit says which one of the island it is.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Button button = null!;

    /// <summary>The building's picture on panels.</summary>
    [SceneData] internal Picture? picture;

    public readonly SceneEvent OnSelection = new(), OnBrokenItem = new(), OnAvailableBuy = new();

    public string Id => id;
    public int Number => id[^1] - '0';

    /// <summary>The building is finished; it may be broken.</summary>
    public bool IsReady { get; protected set; }
    public bool isBroken { get; protected set; }
    public virtual bool Clickable { get; set; } = true;

    protected IPlayerIslandItem? item { get; private set; }

    /// <summary>Later levels reuse the templates, so the ids get the current level.</summary>
    public void AdjustIslandId(int level) => id = string.Create(CultureInfo.InvariantCulture, $"island_{level}_item_{id[^1]}");

    public virtual void Render(IPlayerIslandItem item)
    {
        this.item = item;
        IsReady = item.GetIsCompleted();
        isBroken = item.GetIsBroken();
        if (!IsReady)
            OnAvailableBuy.Raise();
        else if (isBroken)
            OnBrokenItem.Raise();
    }
}
