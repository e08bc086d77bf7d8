using System.Globalization;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Takes over the data that a login returns.</summary>
public sealed partial class Player
{
    private const string IN_TUTORIAL = "inTutorial";
    private const string FACEBOOK_LIKE_US_CLAIMED = "facebook_like_us_claimed";
    private const string INVITE_REFERRER_PLAYFAB_ID = "invite_sender_id";
    private const string SESSION_KEY_LEVEL = "player_level";
    private const string TUTORIAL_GAE_KEY = "tutorial_gae";
    private const string TUTORIAL_ANIMAL_CHALLENGE_KEY = "tutorial_animal_challenge";
    private const int UNKNOWN_AGE = -1;

    private static readonly string[] LOGIN_STREAK_STATISTIC_NAMES = ["consecutive_login_days", "login_distinct_days_90"];

    /// <summary>Statistics that analytics and conditions expect to exist, also for new players.</summary>
    private static readonly string[] statisticsFromZero =
    [
        "steal_count", "attack_count", "steps", "Purchases", "total_purchase", "total_purchase_1", "total_purchase_60",
        "total_purchase_dtc", "albums_completed", "friends_joined", "is_incent", "consecutive_login_days",
        "login_distinct_days_90"
    ];

    public event Action<bool>? OnIsInTutorialChange;
    public event Action<bool>? OnFacebookLikeUsChange;

    /// <summary>A login is complete; with the player's level.</summary>
    public event Action<HostedLogin, int>? OnLoginResult;

    /// <summary>"PlayFabId", "PlayFabSessionTicket" and "Created", from the login.</summary>
    public Dictionary<string, string> userAccountInfo { get; private set; } = [];

    public HostedProfile? playerProfile { get; private set; }
    public IApiAccount? nakamaPlayerProfile { get; private set; }
    public string DisplayName { get; private set; } = "";

    /// <summary>-1 until the player has entered it.</summary>
    public int Age { get; private set; } = UNKNOWN_AGE;

    public bool IsInTutorial { get; private set; }
    public bool UseTutorialGae { get; private set; }
    public bool UseTutorialAnimalChallenge { get; private set; }
    public bool IsFacebookLikeUsClaimed { get; private set; }

    /// <summary>The id of the player who invited this one; empty without an invitation.</summary>
    public string InviteSenderID { get; private set; } = "";
    public bool IsInvited => InviteSenderID != "";

    private string DeviceId => DeviceInfoProvider.GetDeviceIdentifier(host.Preferences);

    /// <summary>True when the login has created a new account.</summary>
    public async Task<bool> AnonymousLogin(string id)
    {
        LoginResult result = await client.AnonymousLogin(id);
        await SetLoginResult(result);
        return result.playfabResult.NewlyCreated;
    }

    /// <summary>Reads the game server's record again, for example after a link.</summary>
    public async Task LoadNakamaPlayer() => SetNakamaPlayer(await client.GetNakamaAccount());

    /// <summary>Two-letter code of the player's last known location.</summary>
    public string GetCountryCode(string defaultValue) =>
        playerProfile is { Locations: [var location, ..] } ? location.CountryCode ?? "" : defaultValue;

    /// <summary>Reads the profile again. <see cref="playerProfile"/> stays as the login returned it.</summary>
    public Task<HostedProfile> GetPlayerProfile() => client.GetPlayerProfile();

    private async Task SetLoginResult(LoginResult result)
    {
        // Read separately: the login itself counts the day, so its own answer may still have the old streak.
        Dictionary<string, int> streaks = await ReadLoginStreaks();
        HostedLogin login = result.playfabResult;

        userAccountInfo = new Dictionary<string, string>
        {
            ["PlayFabId"] = login.PlayerId,
            ["PlayFabSessionTicket"] = login.SessionTicket,
            ["Created"] = login.Created.ToUniversalTime().ToString(CultureInfo.InvariantCulture)
        };
        playerProfile = login.Profile;
        SetStatistics(login.Statistics, streaks);
        bool hasLevel = TryResolveLevel(result.sessionVars);
        SetNakamaPlayer(result.account);

        IsFacebookLikeUsClaimed = login.ReadOnlyData.GetValueOrDefault(FACEBOOK_LIKE_US_CLAIMED) == "true";
        IsInTutorial = login.NewlyCreated || login.ReadOnlyData.GetValueOrDefault(IN_TUTORIAL, "true") == "true";
        InviteSenderID = login.ReadOnlyData.GetValueOrDefault(INVITE_REFERRER_PLAYFAB_ID, "");
        UseTutorialGae = IsSet(result.sessionVars, TUTORIAL_GAE_KEY);
        UseTutorialAnimalChallenge = IsSet(result.sessionVars, TUTORIAL_ANIMAL_CHALLENGE_KEY);
        seenFriendsSet = GetFriendSeenSetFromPrefs();
        FollowPresence();

        // Another player on this device has chosen a picture and a name. This one's first choice is still free.
        if (!IsSet(result.sessionVars, PROFILE_CHOSEN) && AvatarAndNameState == SelectAvatarAndNameState.Claimed)
            ForgetFirstChoiceOffer();

        OnIsInTutorialChange.Raise(IsInTutorial);
        OnFacebookLikeUsChange.Raise(IsFacebookLikeUsClaimed);
        if (hasLevel)
            OnLoginResult.Raise(login, Level);
    }

    private async Task<Dictionary<string, int>> ReadLoginStreaks()
    {
        try
        {
            return await client.ReadPlayerStatistics(LOGIN_STREAK_STATISTIC_NAMES);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Reading the login streak again; the login's own answer is used", failure);
            return [];
        }
    }

    private void SetStatistics(List<HostedStatistic> values, Dictionary<string, int> streaks)
    {
        statistics.Clear();
        statistics["Level"] = 1;
        statistics["Sessions"] = 1;
        foreach (string name in statisticsFromZero)
            statistics[name] = 0;
        foreach (HostedStatistic statistic in values)
            statistics[statistic.Name] = statistic.Value;
        foreach ((string name, int value) in streaks)
            statistics[name] = value;
    }

    private bool TryResolveLevel(IDictionary<string, string> sessionVars)
    {
        levelOfServer = null;
        if (!sessionVars.TryGetValue(SESSION_KEY_LEVEL, out string? text))
        {
            Level = statistics["Level"];
            return true;
        }

        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int level))
            return false;

        Level = level;
        return true;
    }

    private void SetNakamaPlayer(IApiAccount account)
    {
        var metadata = Json.Read<Dictionary<string, object?>>(account.User.Metadata) ?? [];
        string? age = metadata.GetValueOrDefault("Age")?.ToString();

        nakamaPlayerProfile = account;
        DisplayName = account.User.DisplayName ?? "";
        Age = int.TryParse(age, NumberStyles.Integer, CultureInfo.InvariantCulture, out int years) ? years : UNKNOWN_AGE;
        SetAvatar(account.User.AvatarUrl ?? "");
    }

    private static bool IsSet(IDictionary<string, string> sessionVars, string key) =>
        sessionVars.TryGetValue(key, out string? text) && bool.TryParse(text, out bool isSet) && isSet;
}
