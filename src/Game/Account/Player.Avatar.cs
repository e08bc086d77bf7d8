namespace Kestrane.Tolvik;

/// <summary>The player's picture, name and character.</summary>
public sealed partial class Player
{
    private const string SELECT_AVATAR_AND_NAME_STATE_KEY = "SELECT_AVATAR_AND_NAME_STATE";
    private const string AVATAR_ADDRESSABLES_LABEL = "Avatar";

    private int avatarLoads;

    /// <summary>The id of the character that plays.</summary>
    public string character { get; private set; } = "";

    /// <summary>Names of the pictures to choose from.</summary>
    public IReadOnlyList<string> AvatarKeys { get; private set; } = [];

    /// <summary>Where the picture comes from, empty for the default one.</summary>
    public string AvatarSource { get; private set; } = "";
    public Picture? Avatar { get; private set; }
    public Picture? DefaultAvatar { get; }

    public void LoadAvailableAvatars() => AvatarKeys = host.Assets.NamesWithLabel(AVATAR_ADDRESSABLES_LABEL);

    /// <summary>Shows the default picture until the new one is there, and keeps it if that can't be had.</summary>
    public void SetAvatar(string avatarSource)
    {
        int load = ++avatarLoads;
        AvatarSource = avatarSource;
        Avatar = DefaultAvatar;

        if (avatarSource != "")
            LoadAvatar(avatarSource, load).Forget("Loading the player's picture");
    }

    /// <summary>Saves picture and name, and pays for them once the server has agreed.</summary>
    public async Task UpdateAvatarAndNickname(string avatar, string name, bool isFree, string currencyCode, long price)
    {
        await client.UpdateAvatarAndNickname(avatar, name, isFree);

        DisplayName = name;
        SetAvatar(avatar);
        host.Preferences.SetInt(SELECT_AVATAR_AND_NAME_STATE_KEY, 1);

        if (!isFree)
            ReduceVirtualCurrency(new Dictionary<string, long> { [currencyCode] = price });
    }

    public void SetCharacter(string id)
    {
        character = id;
        client.UpdateCharacter(id).Forget("Saving the chosen character");
    }

    private async Task LoadAvatar(string source, int load)
    {
        Picture? picture = await Pictures.Of(host).LoadSprite(source);

        // Another one may have been chosen while this one was on its way.
        if (load != avatarLoads)
            return;

        AvatarSource = picture == null ? "" : source;
        Avatar = picture ?? DefaultAvatar;
    }
}
