using System.Text.Json.Serialization;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The state of the player's invitations, and their rewards.</summary>
internal sealed class Invite(Client client, Player player, TitleData titleData, Catalog catalog, Characters characters, GameHost host) : IFeature
{
    private const string AVAILABILITY_CONFIG = "invite_popup_config";
    private const string ITEM_CLASS = "InviteReward", BAR = "player_invite_progress", GRAND_PRIZE = "player_grand_prize_progress";

    /// <summary>The table that scales the rewards with the player's level.</summary>
    public const string VC_MULTIPLIER_ID = "invite_reward_multiplier";

    private readonly List<InvitedFriend> news = [];
    private InvitePopupConfig popupConfig = new();
    private Triggers triggers = new([]);
    private InviteData data = new();
    private InviteProgress progress;

    public IReadOnlyList<Dictionary<string, object?>> Images => data.images ?? [];

    /// <summary>False when the invitations couldn't be loaded.</summary>
    public bool IsRead => data.invite_rewards != null;

    /// <summary>Null when the invitations couldn't be loaded.</summary>
    public int? JoinedFriends => data.invite_rewards?.player_grand_prize_progress?.counter;

    /// <summary>The invited friend whose news is shown next. News about rewards comes last.</summary>
    public InvitedFriend? Current => news.FirstOrDefault();

    /// <summary>The number of friends who have joined or accepted since the player was last told.</summary>
    public int NewcomersCount => news.Count(friend => friend.State is InviteState.JoinedGame or InviteState.AcceptedRequest);

    /// <summary>The number of rewards that the player has collected in this round.</summary>
    public int CurrentProgress => progress.Counter;

    public int BaseStart => progress.Rounds * (Rewards.LastOrDefault()?.RewardCounter ?? 0);

    public int RoundSize => data.reward_config?.invite_prize?.counter_size is > 0 and int size ? size : Rewards.Count;

    /// <summary>The rewards of a round, scaled to the player's level.</summary>
    public IReadOnlyList<InviteRewardItem> Rewards =>
        [.. ReadRewards(BAR, data.invite_rewards?.player_invite_progress).OrderBy(reward => reward.RewardCounter)];

    /// <summary>The prize that is granted with the last reward of a round.</summary>
    public InviteRewardItem? GrandPrize => ReadRewards(GRAND_PRIZE, data.invite_rewards?.player_grand_prize_progress).LastOrDefault();

    /// <summary>The reward for the next friend.</summary>
    public InviteRewardItem? AvailableReward => Rewards.FirstOrDefault(reward => reward.RewardCounter > progress.Counter);

    string IFeature.InitPhase => "invite.FetchAll";

    public void Init()
    {
        popupConfig = titleData.GetDeserializedValue<InvitePopupConfig>(AVAILABILITY_CONFIG) ?? new InvitePopupConfig();
        triggers = new Triggers(popupConfig.triggers);
    }

    /// <summary>Loads the state of all invitations. Friends whose data can't be read are left out.</summary>
    public async Task Fetch()
    {
        // If the request fails, no data may stay of a player who was logged in before.
        data = new InviteData();
        news.Clear();
        data = await client.GetInviteData();
        progress = new InviteProgress(
            data.invite_rewards?.player_invite_progress?.counter ?? 0, data.invite_rewards?.player_invite_multiplier_progress?.counter ?? 0);
        var friends = new List<InvitedFriend>();
        foreach (DeeplinkData link in data.invited_users ?? [])
        {
            if (InvitedFriend.Read(link) is not { Player.Id: not null } friend)
                host.Note($"The invited friend {link.id} can't be read");
            else if (friend.State != InviteState.Invitation)
                friends.Add(friend);
        }

        // The sort is stable, so friends with the same state stay in the server's order.
        news.AddRange(friends.OrderBy(friend => friend.State));
    }

    /// <summary>Whether the settings name this event for the invite popup.</summary>
    public bool IsPopupAvailable(TriggerEventsManager.EventType moment) => triggers.ArePropertiesMet($"{moment}", new Dictionary<string, object?>
    {
        [Currencies.COINS] = player.GetCoins(),
        [Currencies.GEMS] = player.GetGems(),
        [Currencies.STEPS] = player.GetSteps(),
        ["Level"] = player.Level
    });

    public bool IsBadgeAvailable() => popupConfig.badge_start_level <= player.Level && player.Level <= popupConfig.badge_end_level;

    /// <summary>Marks the news about a friend as seen.</summary>
    public Task SetInviteUnavailable(InvitedFriend friend) =>
        news.Remove(friend) ? client.SetDeeplinkUnavailable(friend.Token) : Task.CompletedTask;

    /// <summary>Collects the reward for a friend who has reached the required level.</summary>
    public Task RewardForUserLevelAchieved(InvitedFriend friend)
    {
        news.Remove(friend);
        return client.RewardForLevelAchieved(friend.Id);
    }

    /// <summary>Counts a collected reward. True when it completes a round.</summary>
    public bool IncrementInviteCounters()
    {
        int rounds = progress.Rounds;
        progress = progress.Next(data.reward_config?.invite_prize?.counter_size ?? 0);
        return progress.Rounds > rounds;
    }

    private IEnumerable<InviteRewardItem> ReadRewards(string type, InviteData.Counter? way) =>
        from item in catalog.Items
        where item.ItemClass == ITEM_CLASS
        let about = Json.Read<RewardData>(item.CustomData) ?? new RewardData()
        let place = about.Challenges?.FirstOrDefault()
        where place != null && place.typeId == type && place.bucket == (way?.bucket ?? "")
        let given = string.IsNullOrEmpty(about.backup_prize_bundle_id) || catalog.ValidatePrize(item)
            ? item : catalog.Find(about.backup_prize_bundle_id) ?? item
        select new InviteRewardItem(
            place.value, given, FindCharacter(given) ?? catalog.ResolvePrizesWithGift(given, VC_MULTIPLIER_ID, player.GetLevel()));

    /// <summary>A new character is shown alone, without the bundle's other prizes.</summary>
    private Dictionary<string, object?>? FindCharacter(CatalogItem item) =>
        item.TryGetCharacterBundle()?.ItemId is { } id && characters.ById(id) is { } character
            ? new() { [PrizePanels.CHARACTER] = character.DescribeAsPrize() } : null;

    private sealed record RewardData(List<Place>? Challenges = null, string backup_prize_bundle_id = "");

    private sealed record Place(
        string typeId = "", int value = 0, [property: JsonConverter(typeof(TextOrNumberConverter))] string bucket = "");
}
