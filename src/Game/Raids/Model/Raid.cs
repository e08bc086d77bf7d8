namespace Kestrane.Tolvik;

/// <summary>A visit to somebody else's island that brings coins. It was found for a pillar, long before it is played.</summary>
/// <param name="opponentType">How the server has come upon them.</param>
public abstract class Raid(Client? client, string matchId, string socialId, OpponentRecord opponent, string? opponentType)
    : SocialGame(client, matchId, socialId)
{
    protected const long CLOSE = 4;

    public OpponentRecord Opponent => opponent;
    public string? OpponentType => opponentType;
    public RaidTerms Terms { get; private set; } = new();

    /// <summary>What the mission bar gives for it, one entry for each stop that its points have reached.</summary>
    public IReadOnlyList<PrizeBundle> gaePrizeBundles { get; private set; } = [];

    /// <summary>What tournaments give for it, by their ids.</summary>
    public IReadOnlyDictionary<string, List<PrizeBundle>> tournRewardsGranted { get; private set; } = new Dictionary<string, List<PrizeBundle>>();

    /// <summary>The mission bar counts it.</summary>
    public bool isGaeGranted { get; private set; }

    /// <summary>Coins for the player's bank.</summary>
    public long Coins => GetPrize() * Terms.Bet * Terms.Multiplier;

    /// <summary>Coins so far, for a bet of 1.</summary>
    public abstract long GetPrize();

    /// <summary>It couldn't have gone better.</summary>
    public abstract bool GetSuccess();

    /// <summary>Tells the server that it is over. What the raid counts for is known then, and not before.</summary>
    public abstract Task QuitGame();

    public async Task Start(RaidTerms terms)
    {
        Terms = terms;
        if (IsScripted)
            return;

        await CreateMatch();
        await JoinMatch<object>();
    }

    protected void TakeRewards(SocialCompleteResult result)
    {
        isGaeGranted = result.gae_prize_reward.is_granted;
        gaePrizeBundles = result.gae_prize_reward.bundles;
        tournRewardsGranted = new[] { ("TournamentA", result.tournament_a_prize_reward), ("TournamentB", result.tournament_b_prize_reward) }
            .Where(slot => slot.Item2.is_granted).ToDictionary(slot => slot.Item1, slot => slot.Item2.bundles);
    }
}
