/*
 * Fills one row for another player from a dictionary of entry data and passes taps on the face on
 * to the list. RenderAdditionalData sets the labels, then raises events for availability, kind of
 * player and presence, so the visuals can react without reading the data. It also stores the name
 * and avatar that AvatarTapped reads later, so a tap describes the entry rendered last.
 */
using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

public sealed class FriendTabItem : TabItemBase, ISocialAvatarTapHandler
{
    [SceneData] internal Label xpText = null!;

    /// <summary>The face, or the whole row.</summary>
    [SceneData] internal Button avatarButton = null!;

    public readonly SceneEvent OnFriendAvailable = new(), OnFriendUnAvailable = new(), OnAsked = new();

    /// <summary>The question to this friend couldn't be sent, and the player may ask again.</summary>
    public readonly SceneEvent OnNotAsked = new();

    /// <summary>Raised with whether the row shows a real player, and whether that player is online.</summary>
    public readonly SceneEvent<bool> OnPerson = new(), OnPresence = new();

    private string nameValue = "", avatarURL = "";

    public event Action<Dictionary<string, object?>>? onAvatarTapped
    {
        add => OnAvatarTapped += value;
        remove => OnAvatarTapped -= value;
    }

    public override void Created()
    {
        base.Created();
        avatarButton.OnClick.Add(AvatarTapped);
    }

    protected override Task RenderAdditionalData(Dictionary<string, object?> data)
    {
        (data["isAvailable"] is true ? OnFriendAvailable : OnFriendUnAvailable).Raise();
        // Kept unescaped for the avatar popup; only the label gets the escaped form.
        nameValue = data["name"] as string ?? "";
        avatarURL = data.GetValueOrDefault("avatar") as string ?? "";
        headerText!.Text = Label.Escape(nameValue);

        // An entry without "isMadeUp" counts as a real player, while "isOnline" must be present or
        // the lookup throws.
        bool isOnline = data["isOnline"] is true, isMadeUp = data.GetValueOrDefault("isMadeUp") is true;
        subText!.Text = Activity.Describe(new OtherPlayerInfo(data), Clock.Provider.GetUtcNow().UtcDateTime);
        // Groups the digits the same way in every locale, so 12345 becomes "12,345".
        xpText.Text = Convert.ToInt32(data["xp"], CultureInfo.InvariantCulture).ToString("N0", CultureInfo.InvariantCulture);
        OnPerson.Raise(!isMadeUp);
        OnPresence.Raise(isOnline);
        return Task.CompletedTask;
    }

    private void AvatarTapped() =>
        InvokeOnAvatarTapped(AvatarTap.Describe(avatarCard!, nameValue, avatarURL, defaultAvatar, Id, about: subText!.Text));
}
