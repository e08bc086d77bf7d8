using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Lets players invite friends. When a new player joins by a friend's link, it is stored with that friend, who sees the new player's progress
/// and gets a reward once they reach a certain level.
/// </summary>
internal sealed class Invites
{
    private const string INVITED = "invited", PROGRESS = "invite_progress", PROOF = "invite_proof";
    private const string REWARD_CLASS = "InviteReward", BAR = "player_invite_progress", GRAND_PRIZE = "player_grand_prize_progress";
    private const string MULTIPLIERS = "invite_reward_multiplier";

    private const int MOST_IN_A_WEEK = 10, PROOF_DIGITS = 16;

    private readonly Friends friends;
    private readonly Friendships friendships;
    private readonly EventPrizes prizes;
    private readonly InvitesFile rules;

    /// <summary>The rewards of a round, in the order in which friends earn them.</summary>
    private readonly List<Reward> rewards;

    /// <summary>The prize at the end of a round, if there is one.</summary>
    private readonly Reward? grandPrize;

    public Invites(Content content, Catalog catalog, Friends friends, Friendships friendships, EventPrizes prizes)
    {
        (this.friends, this.friendships, this.prizes) = (friends, friendships, prizes);
        rules = content.Get<InvitesFile>("invites");
        ILookup<string, Reward> all = ReadRewards(catalog, rules.Bucket).ToLookup(reward => reward.Type);
        (rewards, grandPrize) = ([.. all[BAR].OrderBy(reward => reward.Value)], all[GRAND_PRIZE].LastOrDefault());
        if (rules.Size < 1 || rewards.Count == 0 || rewards[^1].Value < rules.Size)
            throw new InvalidDataException($"There is no reward for friend {rules.Size} of a round");
    }

    [Procedure("GetInviteData")]
    public object GetInviteData(PlayerSession player)
    {
        Dictionary<string, Invited> invited = player.ReadAll<Invited>(INVITED);
        InviteProgress progress = ProgressOf(player);
        List<LinkReply> news = [];
        foreach ((string id, Invited friend) in invited)
        {
            int state = StateOf(player, id);
            if (state <= friend.Answered || friends.Find(player, id) is not { } profile)
                continue;

            player.Write(INVITED, id, friend with { Told = state });
            news.Add(LinkReply.Of(profile, state));
        }

        var round = new { bucket_size = 1, counter_size = rules.Size };
        return new
        {
            invited_users = news,
            reward_config = new { invite_prize = round, grand_prize = round },
            images = rules.Images ?? [],
            invite_rewards = new
            {
                player_invite_progress = new { counter = Text(progress.Counter), bucket = rules.Bucket },
                player_grand_prize_progress = new { counter = Text(invited.Count), bucket = rules.Bucket },
                player_invite_multiplier_progress = new { counter = Text(progress.Rounds) },
            },
        };
    }

    [Procedure("GetInvitedUsers")]
    public List<LinkReply> GetInvitedUsers(PlayerSession player) =>
        [.. player.ReadAll<Invited>(INVITED).Keys.Select(id => (Friend: friends.Find(player, id), State: StateOf(player, id)))
            .Where(invited => invited.Friend != null).Select(invited => LinkReply.Of(invited.Friend!, invited.State))];

    /// <summary>Returns the player's invitation link. It also contains a secret, because rankings show the player's id to everyone.</summary>
    [Procedure("GenerateInviteLink")]
    public object GenerateInviteLink(PlayerSession player)
    {
        string? proof = player.Read<string>(PROOF);
        if (proof == null)
            player.Write(PROOF, proof = RandomNumberGenerator.GetHexString(PROOF_DIGITS, lowercase: true));
        return new { invite_link = $"{rules.Address}{player.Id}?proof={proof}", invite_title = rules.Title, invite_message = rules.Message };
    }

    [Procedure("GetLinkSenderData")]
    public LinkReply? GetLinkSenderData(PlayerSession player, SenderRequest request) =>
        request.Token != player.Id && player.Players.Find(request.Token) != null && friends.Find(player, request.Token) is { } sender
            ? LinkReply.Of(sender, state: 0) : null;

    /// <summary>
    /// Stores the inviter of a new player, once. The inviter must be the older player, and the link must have the inviter's secret: without it,
    /// strangers could fill the inviter's list and use up the week's limit.
    /// </summary>
    [Procedure("SetLinkSenderData")]
    public LinkReply? SetLinkSenderData(PlayerSession player, SenderRequest request)
    {
        LinkReply? sender = GetLinkSenderData(player, request);
        bool isNew = player.Level == 1 && string.IsNullOrEmpty(player.ReadOnlyData[Friends.INVITED_BY]);
        if (sender != null && isNew && player.Players.Find(request.Token) is { } inviter && HasSent(inviter, request.Proof)
            && inviter.Created <= player.Created
            && inviter.ReadOnlyData[Friends.INVITED_BY] != player.Id && !HasBroughtEnough(inviter, player.Created))
        {
            player.ReadOnlyData[Friends.INVITED_BY] = inviter.Id;
            inviter.Write(INVITED, player.Id, new Invited(Since: player.Created));
        }

        return sender;
    }

    /// <summary>Whether the proof is that of the player's own link.</summary>
    public static bool HasSent(PlayerSession inviter, string proof) => inviter.Read<string>(PROOF) is { } own
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(own), Encoding.UTF8.GetBytes(proof));

    /// <summary>
    /// Whether the inviter has reached the limit of invited players for a week. Without it, fake accounts could fill the inviter's lists by a
    /// shared link. Friends who have deleted their island since still count.
    /// </summary>
    private static bool HasBroughtEnough(PlayerSession inviter, DateTimeOffset now) => inviter.ReadAll<Invited>(INVITED)
        .Count(invited => (invited.Value.Since ?? inviter.Players.Find(invited.Key)?.Created) > now - TimeSpan.FromDays(7)) >= MOST_IN_A_WEEK;

    /// <summary>Stores that the player has seen the invited friend's progress. The game shows the friend again after further progress.</summary>
    [Procedure("SetDeeplinkUnavailable")]
    public void SetDeeplinkUnavailable(PlayerSession player, SenderRequest request)
    {
        if (player.Read<Invited>(INVITED, request.Token) is not { Told: < Invited.ARRIVED } friend)
            return;

        if (friend is { Told: Invited.JOINED, Answered: < Invited.JOINED })
            player.Statistics.Add("friends_joined", 1);
        player.Write(INVITED, request.Token, friend with { Answered = friend.Told });
    }

    /// <summary>Pays the reward once for each friend.</summary>
    [Procedure("RewardForLevelAchieved")]
    public void RewardForLevelAchieved(PlayerSession player, RewardRequest request)
    {
        string id = request.InvitedUserId;
        if (player.Read<Invited>(INVITED, id) is not { } friend)
            throw Refusal.NotFound("The player hasn't invited them");
        if (friend.Answered >= Invited.ARRIVED)
            return;
        if (StateOf(player, id) < Invited.ARRIVED)
            throw Refusal.NotNow("The friend hasn't reached the level yet");

        InviteProgress before = ProgressOf(player), after = before.Next(rules.Size);
        prizes.Pay(player, rewards.First(reward => reward.Value > before.Counter).Prize, MULTIPLIERS);
        if (after.Rounds > before.Rounds && grandPrize != null)
            prizes.Pay(player, grandPrize.Prize, MULTIPLIERS);

        player.Write(PROGRESS, after);
        player.Write(INVITED, id, friend with { Answered = Invited.ARRIVED });
    }

    /// <summary>Does nothing: the game gets its rewards by <see cref="RewardForLevelAchieved"/>, and only older ones call this.</summary>
    [Procedure("RewardForInvitingUser")]
    public string RewardForInvitingUser(PlayerSession _) => "{}";

    /// <summary>Returns the player's progress, limited to the length of a round, which may have become shorter.</summary>
    private InviteProgress ProgressOf(PlayerSession player) =>
        player.Read<InviteProgress>(PROGRESS) is var progress && progress.Counter < rules.Size
            ? progress : progress with { Counter = rules.Size - 1 };

    private int StateOf(PlayerSession player, string id) =>
        player.Players.Find(id) is not { } friend ? 0
        : friend.Level >= rules.RewardLevel ? Invited.ARRIVED
        : friendships.AreFriends(player, id) ? Invited.BEFRIENDED
        : Invited.JOINED;

    private static IEnumerable<Reward> ReadRewards(Catalog catalog, string bucket) =>
        from item in catalog.Items
        where item.ItemClass == REWARD_CLASS
        let data = item.ReadData<RewardData>()
        let place = data.Challenges[0]
        where $"{place.Bucket}" == bucket
        select new Reward(place.TypeId, int.Parse($"{place.Value}", CultureInfo.InvariantCulture), new BundleSet
        {
            prize_bundle = new() { bundle_id = item.ItemId },
            backup_prize_bundle = new() { bundle_id = catalog.Has(data.Backup) ? data.Backup : item.ItemId },
        });

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <param name="Proof">The secret from the link; empty if the link has none.</param>
    internal sealed record SenderRequest(string Token, string Proof = "");

    internal sealed record RewardRequest([property: JsonPropertyName("invitedUserID")] string InvitedUserId);

    private sealed record Reward(string Type, int Value, BundleSet Prize);

    private sealed record RewardData(List<Challenge> Challenges, [property: JsonPropertyName("backup_prize_bundle_id")] string Backup = "");

    /// <param name="Value">The reward's place in the round. Like <c>Bucket</c>, either a number or the text of one.</param>
    private sealed record Challenge(string TypeId, JsonElement Value, JsonElement Bucket);
}
