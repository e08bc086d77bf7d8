using System.Text.Json.Serialization;
using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What is known of the player's invitations: what became of them, and what they bring her.</summary>
internal sealed class Invite(Client client, Player player, TitleData titleData, Catalog catalog, Characters characters, GameHost host) : IFeature
{
    private const string AVAILABILITY_CONFIG = "invite_popup_config";
    private const string ITEM_CLASS = "InviteReward", BAR = "player_invite_progress", GRAND_PRIZE = "player_grand_prize_progress";

    /// <summary>The table by which the rewards grow with the level.</summary>
    public const string VC_MULTIPLIER_ID = "invite_reward_multiplier";

    private readonly List<InvitedFriend> news = [];
    private InvitePopupConfig popupConfig = new();
    private Triggers triggers = new([]);
    private InviteData data = new();
    private InviteProgress progress;

    public IReadOnlyList<Dictionary<string, object?>> Images => data.images ?? [];

    /// <summary>Missing where the server couldn't be asked.</summary>
    public int? JoinedFriends => data.invite_rewards?.player_grand_prize_progress?.counter;

    /// <summary>Whose news comes next. Those who have come furthest are last.</summary>
    public InvitedFriend? Current => news.FirstOrDefault();

    /// <summary>So many have joined or become friends since the player last heard of them.</summary>
    public int NewcomersCount => news.Count(friend => friend.State is InviteState.JoinedGame or InviteState.AcceptedRequest);

    /// <summary>Rewards of this round that the player has.</summary>
    public int CurrentProgress => progress.Counter;

    public int BaseStart => progress.Rounds * (Rewards.LastOrDefault()?.RewardCounter ?? 0);

    /// <summary>So many friends are a round.</summary>
    public int RoundSize => data.reward_config?.invite_prize?.counter_size is > 0 and int size ? size : Rewards.Count;

    /// <summary>Those of a round, as they are worth at the player's level.</summary>
    public IReadOnlyList<InviteRewardItem> Rewards =>
        [.. ReadRewards(BAR, data.invite_rewards?.player_invite_progress).OrderBy(reward => reward.RewardCounter)];

    /// <summary>Comes with the last one of a round.</summary>
    public InviteRewardItem? GrandPrize => ReadRewards(GRAND_PRIZE, data.invite_rewards?.player_grand_prize_progress).LastOrDefault();

    /// <summary>What the next friend brings.</summary>
    public InviteRewardItem? AvailableReward => Rewards.FirstOrDefault(reward => reward.RewardCounter > progress.Counter);

    string IFeature.InitPhase => "invite.FetchAll";

    public void Init()
    {
        popupConfig = titleData.GetDeserializedValue<InvitePopupConfig>(AVAILABILITY_CONFIG) ?? new InvitePopupConfig();
        triggers = new Triggers(popupConfig.triggers);
    }

    /// <summary>Asks what became of the invitations. Whoever can't be read is left out.</summary>
    public async Task Fetch()
    {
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

        // Among those who have come equally far, the server's order holds.
        news.Clear();
        news.AddRange(friends.OrderBy(friend => friend.State));
    }

    /// <summary>This moment is one at which the game speaks of invitations.</summary>
    public bool IsPopupAvailable(TriggerEventsManager.EventType moment) => triggers.ArePropertiesMet($"{moment}", new Dictionary<string, object?>
    {
        [Currencies.COINS] = player.GetCoins(),
        [Currencies.GEMS] = player.GetGems(),
        [Currencies.STEPS] = player.GetSteps(),
        ["Level"] = player.Level
    });

    public bool IsBadgeAvailable() => popupConfig.badge_start_level <= player.Level && player.Level <= popupConfig.badge_end_level;

    /// <summary>The player has heard of a friend.</summary>
    public Task SetInviteUnavailable(InvitedFriend friend) =>
        news.Remove(friend) ? client.SetDeeplinkUnavailable(friend.Token) : Task.CompletedTask;

    /// <summary>The player takes what a friend has brought.</summary>
    public Task RewardForUserLevelAchieved(InvitedFriend friend)
    {
        news.Remove(friend);
        return client.RewardForLevelAchieved(friend.Id);
    }

    /// <summary>One reward further. True when that ends a round.</summary>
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
        let given = string.IsNullOrEmpty(about.backup_prize_bundle_id) || catalog.ValidatePrize(item) ? item : catalog.Find(about.backup_prize_bundle_id) ?? item
        select new InviteRewardItem(
            place.value, given, FindCharacter(given) ?? catalog.ResolvePrizesWithGift(given, VC_MULTIPLIER_ID, player.GetLevel()));

    /// <summary>Beside a new character, nothing else counts.</summary>
    private Dictionary<string, object?>? FindCharacter(CatalogItem item) =>
        item.TryGetCharacterBundle()?.ItemId is { } id && characters.ById(id) is { } character
            ? new() { [PrizePanels.CHARACTER] = character.DescribeAsPrize() } : null;

    private sealed record RewardData(List<Place>? Challenges = null, string backup_prize_bundle_id = "");

    private sealed record Place(
        string typeId = "", int value = 0, [property: JsonConverter(typeof(TextOrNumberConverter))] string bucket = "");
}
