using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Kestrane.Server;

/// <summary>Who players are to others: name, picture and character; and what they have said about themselves.</summary>
internal sealed class Profiles(TitleData titleData, Content content, Actions actions) : ILoginStep
{
    private const string RULES = "player_update_nickname_and_avatar";
    private const string CHOSEN = "profile_chosen";
    private const string CHARACTER = "character";
    private const string SETTINGS = "settings";
    private const string AGE = "Age";
    private const string UNKNOWN_AGE = "-1";
    private const int MAX_AVATAR_LENGTH = 64;

    private readonly ProfileRules rules = titleData.Texts.ContainsKey(RULES) ? titleData.Read<ProfileRules>(RULES) : new ProfileRules();

    private readonly bool asksAge = content.Get<NewPlayerFile>("new-player").AsksAge;

    /// <summary>Others see the player from the first minute, so there is a name until one is chosen.</summary>
    public void OnCreated(PlayerSession player) => player.DisplayName = $"Islander{RandomNumberGenerator.GetInt32(1000, 10000)}";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (asksAge)
            variables["shouldShowAgeGate"] = "true";
    }

    [Procedure("UpdateProfile")]
    public void UpdateProfile(PlayerSession player, ProfileRequest request)
    {
        // A picture is one of the game's: an address would send whoever sees the player to a place of the player's choice.
        if (request.AvatarKey.Length > MAX_AVATAR_LENGTH || request.AvatarKey.Contains("://"))
            throw Refusal.Invalid("There is no such picture");
        if (request.Nickname != player.DisplayName && !IsName(request.Nickname))
            throw Refusal.Invalid("The name can't be used");

        // The first choice is a present; whether this is the first isn't for the game to say.
        if (player.Read<bool>(CHOSEN))
            actions.Take(player, rules.CurrencyCode, rules.Price);

        player.Write(CHOSEN, true);
        player.DisplayName = request.Nickname;
        player.Avatar = request.AvatarKey;
    }

    /// <summary>Empty until one is chosen: the first of all plays then.</summary>
    [Procedure("GetCharacter")]
    public string GetCharacter(PlayerSession player) => player.Read<string>(CHARACTER) ?? "";

    [Procedure("UpdateCharacter")]
    public void UpdateCharacter(PlayerSession player, CharacterRequest request)
    {
        if (player.ReadAll<OwnedItem>(OwnedItem.FEATURE).Values.All(item => item.ItemId != request.CharacterId))
            throw Refusal.NotFound("The player has no such character");

        player.Write(CHARACTER, request.CharacterId);
    }

    /// <summary>The first age counts: nobody grows up by trying again.</summary>
    [Procedure("UpdateAccountMetadata")]
    public void UpdateAccountMetadata(PlayerSession player, AgeRequest request)
    {
        if (player.Metadata[AGE] is null or UNKNOWN_AGE)
            player.Metadata[AGE] = request.Age.ToString(CultureInfo.InvariantCulture);
    }

    [Procedure("UpdatePlayerSettings")]
    public void UpdatePlayerSettings(PlayerSession player, SettingsRequest request) => player.Write(SETTINGS, request);

    // All of it has to match: the end of a rule also lets a last line break through.
    private bool IsName(string name) =>
        name.Length is >= ProfileRules.MIN_LENGTH and <= ProfileRules.MAX_LENGTH && Regex.Match(name, rules.Regex).Length == name.Length;

    internal sealed record ProfileRequest(string AvatarKey, string Nickname);

    internal sealed record CharacterRequest(string CharacterId);

    internal sealed record AgeRequest(int Age);

    internal sealed record SettingsRequest(bool IsSocialNotificationsOff);
}
