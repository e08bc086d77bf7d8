namespace Kestrane.Ombrix;

/// <summary>The list of friends. Below it, more can be invited.</summary>
public sealed class FriendItemContainer : TabItemContainer, IInviteHandler, ISocialAvatarTapHandler
{
    private const string SOURCE = "friends";

    /// <summary>Any of them may be missing.</summary>
    [SceneData] internal Button? generalInviteButtonMain, messengerInviteButtonMain;
    [SceneData] internal Button? generalInviteButtonEmptyFriends, messengerInviteButtonEmptyFriends;

    public readonly SceneEvent<string, Dictionary<string, object?>> OnButtonEntryTapped = new();

    /// <summary>Somebody listens to the invite buttons, which can be shown.</summary>
    public readonly SceneEvent OnInvitable = new();

    public event Action<string>? OnGeneralInviteButtonClicked, OnMessengerInviteButtonClicked;

    public event Action<Dictionary<string, object?>>? onAvatarTapped
    {
        add => OnAvatarTapped += value;
        remove => OnAvatarTapped -= value;
    }

    public string InviteHandlerId => "friendItemContainer";

    public override void Created()
    {
        base.Created();
        foreach (Button? button in (Button?[])[generalInviteButtonMain, generalInviteButtonEmptyFriends])
            button?.OnClick.Add(() => OnGeneralInviteButtonClicked.Raise(SOURCE));
        foreach (Button? button in (Button?[])[messengerInviteButtonMain, messengerInviteButtonEmptyFriends])
            button?.OnClick.Add(() => OnMessengerInviteButtonClicked.Raise(SOURCE));
    }

    /// <summary>Whoever says so listens to the buttons, too.</summary>
    public void OnMessengerInstalled(bool isMessengerInstalled)
    {
        OnInvitable.Raise();
        messengerInviteButtonMain?.SceneObject.SetActive(isMessengerInstalled);
        messengerInviteButtonEmptyFriends?.SceneObject.SetActive(isMessengerInstalled);
    }

    /// <summary>Something about a friend has changed. The list stays where it is.</summary>
    public void Update(Dictionary<string, object?> friend)
    {
        UpdateScrollerEntry(friend);
        FindItem(itemDataList.IndexOf(friend))?.Render(friend);
    }

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => OnButtonEntryTapped.Raise(buttonId, data);
}
