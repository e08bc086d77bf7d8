namespace Kestrane.Tolvik;

/// <summary>The player's picture, name and character.</summary>
public sealed partial class Player
{
    private const string SELECT_AVATAR_AND_NAME_STATE_KEY = "SELECT_AVATAR_AND_NAME_STATE";
    private const string PROFILE_CHOSEN = "profile_chosen";
    private const string FIRST_BUILDER = "fox";

    /// <summary>The folder with the pictures that players can choose, among the game's own and in the server's content.</summary>
    public const string AVATAR_ADDRESSABLES_LABEL = "Avatar";

    private int avatarLoads;

    /// <summary>The player's name or picture has changed.</summary>
    public event Action? OnProfileChanged;

    /// <summary>Whether the player has chosen a picture and a name. The server remembers it too, for players who change devices.</summary>
    public SelectAvatarAndNameState AvatarAndNameState => client.GetSessionVarValue(PROFILE_CHOSEN)
        ? SelectAvatarAndNameState.Claimed : (SelectAvatarAndNameState)host.Preferences.GetInt(SELECT_AVATAR_AND_NAME_STATE_KEY);

    /// <summary>The id of the character that the player plays with.</summary>
    public string character { get; private set; } = "";

    /// <summary>Names of the pictures to choose from.</summary>
    public IReadOnlyList<string> AvatarKeys { get; private set; } = [];

    /// <summary>Address or asset name of the picture; empty for the default one.</summary>
    public string AvatarSource { get; private set; } = "";

    /// <summary>Whether the player has chosen a picture, even one that can't be loaded any more.</summary>
    public bool HasChosenAvatar => AvatarSource != "" || nakamaPlayerProfile?.User.AvatarUrl is { Length: > 0 };
    public Picture? Avatar { get; private set; }

    /// <summary>The picture that events show of the player: the chosen one, or else the character's.</summary>
    public string Face => AvatarSource.Length > 0 ? AvatarSource : character.Length > 0 ? character : FIRST_BUILDER;
    public Picture? DefaultAvatar { get; }

    public void LoadAvailableAvatars() => AvatarKeys = host.Assets.NamesWithLabel(AVATAR_ADDRESSABLES_LABEL);

    /// <summary>Offers pictures that have come from the server's content, too.</summary>
    public void AddAvatars(IEnumerable<string> names) => AvatarKeys = [.. AvatarKeys.Union(names)];

    /// <summary>
    /// Shows the default picture until the new one is loaded, and keeps it if loading fails. Players without a picture of their own get their
    /// character's.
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

    /// <summary>Ends the offer to choose a picture and a name. The first choice stays free, whenever the player makes it.</summary>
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

    /// <summary>Marks a character as owned after the server has granted it. Does nothing for null or for an owned character.</summary>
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
        Picture? picture = await Pictures.Of(host).LoadFace(source);

        // The player may have chosen another picture while this one was loading.
        if (load != avatarLoads)
            return;

        if (picture == null)
            AvatarSource = "";
        Avatar = picture ?? DefaultAvatar;
        OnProfileChanged.Raise();
    }
}
