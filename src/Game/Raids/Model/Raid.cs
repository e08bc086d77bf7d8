using Kestrane.Ombrix;

namespace Kestrane.Tolvik;

/// <summary>
/// A visit to an opponent's island that earns coins. The opponent is found when the pillar appears, long before the raid is played.
/// </summary>
/// <param name="opponentType">How the server has chosen the opponent.</param>
public abstract class Raid(Client? client, string matchId, string socialId, OpponentRecord opponent, string? opponentType)
    : SocialGame(client, matchId, socialId), ISocial
{
    protected const long CLOSE = 4;

    private bool isCounted;

    /// <summary>Raised when the player shoots, or opens a box.</summary>
    public event Action? OnPlayTurn;

    public OpponentRecord Opponent => opponent;
    public string? OpponentType => opponentType;
    public RaidTerms Terms { get; private set; } = new();

    /// <summary>The mission bar's prizes for the raid, one entry for each stop that its points have reached.</summary>
    public IReadOnlyList<PrizeBundle> gaePrizeBundles { get; private set; } = [];

    /// <summary>The raid's points for the mission bar.</summary>
    public int gaePoints { get; private set; }

    /// <summary>The tournaments' rewards for the raid, by tournament id.</summary>
    public IReadOnlyDictionary<string, SocialGameReward> tournRewardsGranted { get; private set; } = new Dictionary<string, SocialGameReward>();

    /// <summary>Whether the mission bar counts the raid.</summary>
    public bool isGaeGranted { get; private set; }

    /// <summary>Whether the raid has earned something and the server has confirmed it, so that missions count it.</summary>
    public bool IsCounted => GetPrize() > 0 && (IsScripted || isCounted);

    /// <summary>Whether the raid has started. From then on, the server pays for it.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Whether the game can't tell what the server has paid.</summary>
    public abstract bool IsUnsure { get; }

    /// <summary>Whether the server had dropped the match before it was played, and has created another one.</summary>
    protected bool IsReplaced { get; private set; }

    /// <summary>The coins that the player gets, including the bet and boosters.</summary>
    public long Coins => IsStarted ? GetPrize() * Terms.Bet * Terms.Multiplier : 0;

    /// <summary>The coins so far, for a bet of 1.</summary>
    public abstract long GetPrize();

    /// <summary>Whether the raid had the best possible result.</summary>
    public abstract bool GetSuccess();

    /// <summary>The result in the terms of the events that give points for raids.</summary>
    public GaeRewardType FindRewardType() => (Id, GetSuccess()) switch
    {
        ("Attack", true) => GaeRewardType.attack,
        ("Attack", false) => GaeRewardType.attack_blocked,
        ("Steal", true) => GaeRewardType.perfect_steal,
        ("Steal", false) => GaeRewardType.steal,
        _ => GaeRewardType.none
    };

    /// <summary>Tells the server that the raid is over. Its answer says which events count the raid.</summary>
    public abstract Task QuitGame();

    public virtual async Task Start(RaidTerms terms)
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

    /// <summary>Ends a raid that can't be played on. Its coins are then those that the server pays in this case.</summary>
    public virtual Task GiveUp()
    {
        LeaveMatch();
        return Task.CompletedTask;
    }

    /// <summary>Reports an event of the raid, with its current state.</summary>
    public abstract void Report(string happening);

    /// <summary>The raid's values for the report of the turn that led to it.</summary>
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
