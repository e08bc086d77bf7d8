namespace Kestrane.Ombrix;

/// <summary>The list of friends, with buttons to invite more.</summary>
public sealed class FriendItemContainer : TabItemContainer, IInviteHandler, ISocialAvatarTapHandler
{
    private const string SOURCE = "friends";

    [SceneData] internal Button? generalInviteButtonMain, messengerInviteButtonMain;
    [SceneData] internal Button? generalInviteButtonEmptyFriends, messengerInviteButtonEmptyFriends;

    public readonly SceneEvent<string, Dictionary<string, object?>> OnButtonEntryTapped = new();

    /// <summary>Raised when invitations can be sent, so that the invite buttons can be shown.</summary>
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

    /// <summary>Shows the invite buttons, because only a listener for them calls this method.</summary>
    public void OnMessengerInstalled(bool isMessengerInstalled)
    {
        OnInvitable.Raise();
        messengerInviteButtonMain?.SceneObject.SetActive(isMessengerInstalled);
        messengerInviteButtonEmptyFriends?.SceneObject.SetActive(isMessengerInstalled);
    }

    /// <summary>Updates one friend, and keeps the scroll position.</summary>
    public void Update(Dictionary<string, object?> friend)
    {
        UpdateScrollerEntry(friend);
        FindItem(itemDataList.IndexOf(friend))?.Render(friend);
    }

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => OnButtonEntryTapped.Raise(buttonId, data);
}
