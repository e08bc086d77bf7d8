namespace Kestrane.Tolvik;

/// <summary>The player's picture, name and character.</summary>
public sealed partial class Player
{
    private const string SELECT_AVATAR_AND_NAME_STATE_KEY = "SELECT_AVATAR_AND_NAME_STATE";
    private const string PROFILE_CHOSEN = "profile_chosen";
    private const string AVATAR_ADDRESSABLES_LABEL = "Avatar", FIRST_BUILDER = "fox";

    private int avatarLoads;

    /// <summary>The player has another name, or their picture is there.</summary>
    public event Action? OnProfileChanged;

    /// <summary>The server knows it too, for players who come from another device.</summary>
    public SelectAvatarAndNameState AvatarAndNameState => client.GetSessionVarValue(PROFILE_CHOSEN)
        ? SelectAvatarAndNameState.Claimed : (SelectAvatarAndNameState)host.Preferences.GetInt(SELECT_AVATAR_AND_NAME_STATE_KEY);

    /// <summary>The id of the character that plays.</summary>
    public string character { get; private set; } = "";

    /// <summary>Names of the pictures to choose from.</summary>
    public IReadOnlyList<string> AvatarKeys { get; private set; } = [];

    /// <summary>Where the picture comes from, empty for the default one.</summary>
    public string AvatarSource { get; private set; } = "";
    public Picture? Avatar { get; private set; }

    /// <summary>What events show of the player: the chosen picture, or else whoever builds.</summary>
    public string Face => AvatarSource.Length > 0 ? AvatarSource : character.Length > 0 ? character : FIRST_BUILDER;
    public Picture? DefaultAvatar { get; }

    public void LoadAvailableAvatars() => AvatarKeys = host.Assets.NamesWithLabel(AVATAR_ADDRESSABLES_LABEL);

    /// <summary>
    /// Shows the default picture until the new one is there, and keeps it if that can't be had. Whoever hasn't chosen a picture has the
    /// face of their character.
    /// </summary>
    public void SetAvatar(string avatarSource)
    {
        int load = ++avatarLoads;
        AvatarSource = avatarSource;
        Avatar = DefaultAvatar;

        string shown = avatarSource != "" ? avatarSource : character;
        if (shown != "")
            LoadAvatar(shown, load).Forget("Loading the player's picture");
    }

    /// <summary>Saves picture and name, and pays for them once the server has agreed.</summary>
    public async Task UpdateAvatarAndNickname(string avatar, string name, bool isFree, string currencyCode, long price)
    {
        await client.UpdateAvatarAndNickname(avatar, name, isFree);

        DisplayName = name;
        SetAvatar(avatar);
        OnProfileChanged.Raise();
        host.Preferences.SetInt(SELECT_AVATAR_AND_NAME_STATE_KEY, (int)SelectAvatarAndNameState.Claimed);

        if (!isFree)
            ReduceVirtualCurrency(new Dictionary<string, long> { [currencyCode] = price });
    }

    /// <summary>It stays free all the same, whenever the player asks for it.</summary>
    public void ForgetFirstChoiceOffer()
    {
        host.Preferences.SetInt(SELECT_AVATAR_AND_NAME_STATE_KEY, (int)SelectAvatarAndNameState.Stateless);
        host.Preferences.Save();
    }

    public void SetCharacter(string id)
    {
        TakeCharacter(id);
        client.UpdateCharacter(id).Forget("Saving the chosen character");
    }

    /// <summary>The server has given it already. Nothing happens with one that the player has, or that isn't there.</summary>
    public void GrantCharacter(Character? granted, FeatureSource source)
    {
        if (granted is { isOwned: false })
            granted.GrantCharacter(source);
    }

    private void TakeCharacter(string id)
    {
        character = id;
        if (AvatarSource == "")
            SetAvatar("");
    }

    private async Task LoadAvatar(string source, int load)
    {
        Picture? picture = await Pictures.Of(host).LoadSprite(source);

        // Another one may have been chosen while this one was on its way.
        if (load != avatarLoads)
            return;

        if (picture == null)
            AvatarSource = "";
        Avatar = picture ?? DefaultAvatar;
        OnProfileChanged.Raise();
    }
}
