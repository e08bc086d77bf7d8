using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>A player in a ranking, with face and name. Derived classes show the rest.</summary>
public abstract class LeaderboardItemBase : Component, ISocialAvatarTapHandler, IShowsPictures
{
    [SceneData] internal Card avatarCard = null!;

    /// <summary>Opens the popup with the player's portrait.</summary>
    [SceneData] internal Button? avatarButton;

    /// <summary>The visible part of the row.</summary>
    [SceneData] internal Component item = null!;
    [SceneData] internal Picture? defaultAvatar;

    /// <summary>The scrolled window that contains the list.</summary>
    [SceneData] internal ScrollView? window;

    public readonly SceneEvent onCurrentUserEnteredTheListView = new(), onCurrentUserExitTheListView = new();
    public readonly SceneEvent onCurrentUser = new(), onOtherUser = new();
    public readonly SceneEvent onFirstPlace = new(), onSecondPlace = new(), onThirdPlace = new(), on4to10Place = new(), onOtherPlace = new();

    private bool isCurrentUser, isInSight;

    public event Action<Dictionary<string, object?>>? onAvatarTapped;

    public string spriteURL { get; private set; } = "";
    public string nameValue { get; private set; } = "";

    public override void Created()
    {
        base.Created();
        avatarButton?.OnClick.Add(AvatarTapped);
        window?.OnScroll.Add(LookForUser);
    }

    /// <param name="data">Null hides the row.</param>
    /// <param name="index">The rank, counted from 1.</param>
    public virtual async Task Render(
        Dictionary<string, object?>? data, int index, bool isCurrentUser, int numberOfVisisbleItems,
        IReadOnlyList<Dictionary<string, object?>>? images)
    {
        await this.ShowPictures(images);

        nameValue = GetNameFromData(data);
        if (data == null)
            avatarCard.SetImage(defaultAvatar);

        this.isCurrentUser = isCurrentUser;
        isInSight = isCurrentUser && index <= numberOfVisisbleItems;
        if (isInSight)
            onCurrentUserEnteredTheListView.Raise();
    }

    /// <summary>Shows medals instead of numbers for the first three, and the player's own row in gold.</summary>
    internal void ShowsPlace(Image plate, Image medal, Component number)
    {
        onCurrentUser.Add(() => plate.Picture = Host.Assets.GetPicture("cardGold"));
        onOtherUser.Add(() => plate.Picture = Host.Assets.GetPicture("row"));
        onFirstPlace.Add(() => ShowRank(1));
        onSecondPlace.Add(() => ShowRank(2));
        onThirdPlace.Add(() => ShowRank(3));
        on4to10Place.Add(() => ShowRank(4));
        onOtherPlace.Add(() => ShowRank(10));

        void ShowRank(int rank) => number.SceneObject.SetActive(!RankRow.ShowMedal(medal, rank));
    }

    internal static string GetId(Dictionary<string, object?>? data) => data?.GetValueOrDefault("owner_id") as string ?? "";

    internal static int GetNumber(Dictionary<string, object?>? data, string key) =>
        data?.GetValueOrDefault(key) is { } number
            ? (int)Math.Clamp(Convert.ToInt64(number, CultureInfo.InvariantCulture), int.MinValue, int.MaxValue) : 0;

    protected static string GetNameFromData(Dictionary<string, object?>? data) =>
        (data?.GetValueOrDefault("user_name") ?? data?.GetValueOrDefault("username")) as string ?? "";

    /// <summary>Raises exactly one of the five events.</summary>
    protected void HandlePlacementEvents(int placement) => (placement switch
    {
        1 => onFirstPlace,
        2 => onSecondPlace,
        3 => onThirdPlace,
        >= 4 and < 10 => on4to10Place,
        _ => onOtherPlace,
    }).Raise();

    protected void LoadAvatar(Dictionary<string, object?> data)
    {
        spriteURL = data.GetValueOrDefault("avatar") as string ?? "";
        avatarCard.ShowFace(spriteURL, defaultAvatar);
    }

    private void AvatarTapped() => onAvatarTapped.Raise(AvatarTap.Describe(avatarCard, nameValue, spriteURL, defaultAvatar));

    private void LookForUser(Vector2 position)
    {
        if (!isCurrentUser)
            return;

        Rect frame = window!.Rect;
        float height = frame.ToLocal(Transform.Position).Y + frame.Pivot.Y * frame.Size.Y;
        bool isSeen = height >= 0f && height <= frame.Size.Y;
        if (isSeen == isInSight)
            return;

        isInSight = isSeen;
        (isSeen ? onCurrentUserEnteredTheListView : onCurrentUserExitTheListView).Raise();
    }
}
