using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>An entry in a list of players or messages. Derived classes show the parts that differ.</summary>
public abstract class TabItemBase : Component
{
    [SceneData] internal Image? avatarCard;

    /// <summary>Shown until the avatar is loaded, and if it can't be.</summary>
    [SceneData] internal Picture? defaultAvatar;
    [SceneData] internal Label? headerText, subText;
    [SceneData] internal List<BaseButton> buttons = [];
    [SceneData] internal List<Badge> newBadges = [];

    public readonly SceneEvent OnTabItemReused = new(), OnTabItemBeginRender = new(), OnErrorOccured = new();

    private int avatarLoads;

    /// <summary>Raised with the button's id and the entry.</summary>
    public event Action<string, Dictionary<string, object?>>? OnButtonTapped;

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    public string? Id { get; private set; }

    internal Dictionary<string, object?>? Entry { get; private set; }

    public Picture? cachedSprite => avatarCard?.Picture;

    public override void Created()
    {
        base.Created();
        foreach (BaseButton button in buttons)
            button.OnClick.Add(() => InvokeOnButtonTapped(button.id, Entry!));
    }

    public void Render(Dictionary<string, object?> data)
    {
        OnTabItemBeginRender.Raise();
        Entry = data;
        Id = data["id"] as string;

        foreach (Badge badge in newBadges)
            badge.IsShown = data.GetValueOrDefault("is_new") is true;
        if (avatarCard.Exists())
            LoadAvatar(avatarCard, data.GetValueOrDefault("avatar") as string).Forget("Loading an avatar");
        RenderAdditionalData(data).Forget($"Showing the entry {Id}");
    }

    protected abstract Task RenderAdditionalData(Dictionary<string, object?> data);

    protected void InvokeOnButtonTapped(string id, Dictionary<string, object?> data) => OnButtonTapped.Raise(id, data);

    protected void InvokeOnAvatarTapped(Dictionary<string, object?> data) => OnAvatarTapped.Raise(data);

    private async Task LoadAvatar(Image card, string? source)
    {
        // The row is reused, so it may show another player by the time the picture is loaded.
        int load = ++avatarLoads;
        card.Picture = defaultAvatar;
        Picture? avatar = await Pictures.Of(Host).LoadFace(source, defaultAvatar);
        if (load == avatarLoads && card.Exists())
            card.Picture = avatar;
    }
}
