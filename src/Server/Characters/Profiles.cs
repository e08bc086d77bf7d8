using System.Globalization;
using System.Text.RegularExpressions;

namespace Kestrane.Server;

/// <summary>Stores players' names, pictures and ages.</summary>
internal sealed class Profiles(TitleData titleData, Content content, Actions actions) : ILoginStep
{
    public const string RULES = "player_update_nickname_and_avatar";
    private const string CHOSEN = "profile_chosen";
    private const string SETTINGS = "settings";
    private const string AGE = "Age";
    private const string UNKNOWN_AGE = "-1";
    private const int MAX_AVATAR_LENGTH = 64;

    private readonly ProfileRules rules = ReadRules(titleData);

    private readonly NewPlayerFile newPlayer = content.Get<NewPlayerFile>("new-player");

    public static ProfileRules ReadRules(TitleData titleData) =>
        titleData.Texts.ContainsKey(RULES) ? titleData.Read<ProfileRules>(RULES) : new ProfileRules();

    /// <summary>Gives the new player a name, because others see the player before one is chosen.</summary>
    public void OnCreated(PlayerSession player) => player.DisplayName = $"Islander{player.Luck("names").Next(1000, 10000)}";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (newPlayer.AsksAge)
            variables["shouldShowAgeGate"] = "true";
        if (newPlayer.CanWithdraw)
            variables["shouldShowWithdraw"] = "true";

        // The first choice is free. Without this, a new device would offer it again.
        if (player.Read<bool>(CHOSEN))
            variables[CHOSEN] = "true";
    }

    [Procedure("UpdateProfile")]
    public void UpdateProfile(PlayerSession player, ProfileRequest request)
    {
        // Only the game's own pictures are allowed: with a web address, players could make others' games load any page.
        if (request.AvatarKey != player.Avatar && !IsPicture(request.AvatarKey))
            throw Refusal.Invalid("There is no such picture");
        if (request.Nickname != player.DisplayName && FindFault(request.Nickname) is { } fault)
            throw Refusal.Invalid(fault);

        // The first choice is free. Without a picture, it wasn't one, and only a picture ends that. A game that takes a later choice for the first
        // hasn't asked the player for its price: the first one was made on another device, or its answer was lost.
        if (!request.IsFree)
            actions.Take(player, rules.CurrencyCode, rules.Price);
        else if (player.Read<bool>(CHOSEN) && (player.Avatar.Length > 0 || request.AvatarKey.Length == 0))
            throw Refusal.NotNow("Your free choice was made before. Start the game again for another one.");

        player.Write(CHOSEN, true);
        player.DisplayName = request.Nickname;
        player.Avatar = request.AvatarKey;
    }

    /// <summary>Names the player after their account, so that friends can find them. A name that the player has chosen stays.</summary>
    public void CallLikeAccount(PlayerSession player, string name)
    {
        if (!player.Read<bool>(CHOSEN) && FindFault(name) == null)
            player.DisplayName = name;
    }

    /// <summary>Only the first age is stored, so that players can't try again with a higher one.</summary>
    [Procedure("UpdateAccountMetadata")]
    public void UpdateAccountMetadata(PlayerSession player, AgeRequest request)
    {
        if (player.Metadata[AGE] is null or UNKNOWN_AGE)
            player.Metadata[AGE] = request.Age.ToString(CultureInfo.InvariantCulture);
    }

    [Procedure("UpdatePlayerSettings")]
    public void UpdatePlayerSettings(PlayerSession player, SettingsRequest request) => player.Write(SETTINGS, request);

    private static bool IsPicture(string key) =>
        key.Length <= MAX_AVATAR_LENGTH && key.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '/' or '_' or '-')
        && !key.StartsWith('/');

    /// <summary>Returns what is wrong with the name, as a text for the player; null when it is valid.</summary>
    private string? FindFault(string name) => name.Length switch
    {
        < ProfileRules.MIN_LENGTH => "Name too short",
        > ProfileRules.MAX_LENGTH => "Name too long",
        // The content's rule says whether it has to match the whole name. Its "$" would still allow a line break at the end, so control
        // characters are refused.
        _ => !name.Any(char.IsControl) && Regex.IsMatch(name, rules.Regex) ? null : "Invalid characters",
    };

    internal sealed record ProfileRequest(string AvatarKey, string Nickname, bool IsFree = false);

    internal sealed record AgeRequest(int Age);

    internal sealed record SettingsRequest(bool IsSocialNotificationsOff);
}
