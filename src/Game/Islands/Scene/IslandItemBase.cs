using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A building on an island, with its view and its button.</summary>
public abstract class IslandItemBase : Component
{
    /// <summary>An id like "island_3_item_2". Its last digit is the building's number on the island.</summary>
    [SceneData] internal string id = "";
    [SceneData] internal Button button = null!;

    /// <summary>The face and name of the player who broke the building.</summary>
    [SceneData] internal NamePlate attacker = null!;

    /// <summary>The building's picture on panels.</summary>
    [SceneData] internal Picture? picture;

    public readonly SceneEvent OnSelection = new(), OnBrokenItem = new(), OnAvailableBuy = new();

    public string Id => id;
    public int Number => id[^1] - '0';

    /// <summary>Whether the building is finished. It may be broken.</summary>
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
        ShowAttacker(isBroken ? item.Attacker : null);
    }

    protected void ShowAttacker((string Name, string Avatar)? known)
    {
        attacker.SceneObject.SetActive(known != null);
        if (known is var (name, avatar))
            attacker.Render(name, "", avatar);
    }
}
