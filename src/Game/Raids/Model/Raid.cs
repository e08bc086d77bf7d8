using Kestrane.Ombrix;

namespace Kestrane.Tolvik;

/// <summary>A visit to somebody else's island that brings coins. It was found for a pillar, long before it is played.</summary>
/// <param name="opponentType">How the server has come upon them.</param>
public abstract class Raid(Client? client, string matchId, string socialId, OpponentRecord opponent, string? opponentType)
    : SocialGame(client, matchId, socialId), ISocial
{
    protected const long CLOSE = 4;

    private bool isCounted;

    /// <summary>The player shoots, or opens a box.</summary>
    public event Action? OnPlayTurn;

    public OpponentRecord Opponent => opponent;
    public string? OpponentType => opponentType;
    public RaidTerms Terms { get; private set; } = new();

    /// <summary>What the mission bar gives for it, one entry for each stop that its points have reached.</summary>
    public IReadOnlyList<PrizeBundle> gaePrizeBundles { get; private set; } = [];

    /// <summary>Points for the mission bar.</summary>
    public int gaePoints { get; private set; }

    /// <summary>What tournaments give for it, by their ids.</summary>
    public IReadOnlyDictionary<string, SocialGameReward> tournRewardsGranted { get; private set; } = new Dictionary<string, SocialGameReward>();

    /// <summary>The mission bar counts it.</summary>
    public bool isGaeGranted { get; private set; }

    /// <summary>It has brought something, on the server too: missions count it.</summary>
    public bool IsCounted => GetPrize() > 0 && (IsScripted || isCounted);

    /// <summary>The server counts on it being played, and pays for it.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Only the server knows what it has paid.</summary>
    public abstract bool IsUnsure { get; }

    /// <summary>The server knew it no longer when it was to be played, and has made another one.</summary>
    protected bool IsReplaced { get; private set; }

    /// <summary>Coins for the player's bank.</summary>
    public long Coins => IsStarted ? GetPrize() * Terms.Bet * Terms.Multiplier : 0;

    /// <summary>Coins so far, for a bet of 1.</summary>
    public abstract long GetPrize();

    /// <summary>It couldn't have gone better.</summary>
    public abstract bool GetSuccess();

    /// <summary>How it has ended, for whoever counts points.</summary>
    public GaeRewardType FindRewardType() => (Id, GetSuccess()) switch
    {
        ("Attack", true) => GaeRewardType.attack,
        ("Attack", false) => GaeRewardType.attack_blocked,
        ("Steal", true) => GaeRewardType.perfect_steal,
        ("Steal", false) => GaeRewardType.steal,
        _ => GaeRewardType.none
    };

    /// <summary>Tells the server that it is over. What the raid counts for is known then, and not before.</summary>
    public abstract Task QuitGame();

    public async Task Start(RaidTerms terms)
    {
        Terms = terms;
        string wanted = MatchId;
        if (!IsScripted)
            await CreateMatch();

        IsReplaced = MatchId != wanted;

        IsStarted = true;
        if (!IsScripted)
            await JoinMatch<object>();
    }

    /// <summary>It can't be played to its end. From then on its coins are those that the server pays all the same.</summary>
    public virtual void GiveUp() => LeaveMatch();

    /// <summary>Reports something that happens in it, with how it stands.</summary>
    public abstract void Report(string happening);

    /// <summary>For the report of the turn that has led to it.</summary>
    public abstract IEnumerable<(string Key, object? Value)> Describe();

    protected void TellTurn() => OnPlayTurn.Raise();

    protected void TakeRewards(SocialCompleteResult result)
    {
        isCounted = result.is_counted;
        isGaeGranted = result.gae_prize_reward.is_granted;
        gaePrizeBundles = result.gae_prize_reward.bundles;
        gaePoints = result.gae_prize_reward.points;
        tournRewardsGranted = new[] { ("TournamentA", result.tournament_a_prize_reward), ("TournamentB", result.tournament_b_prize_reward) }
            .Where(slot => slot.Item2.is_granted).ToDictionary(slot => slot.Item1, slot => slot.Item2);
    }
}
