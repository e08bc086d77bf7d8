namespace Kestrane.Tolvik;

/// <summary>What a raid counts for, as the server says at its end.</summary>
public sealed class SocialCompleteResult
{
    public SocialGameReward gae_prize_reward = new(), tournament_a_prize_reward = new(), tournament_b_prize_reward = new();

    /// <summary>The server knows of the turn that has led to it, and has paid.</summary>
    public bool is_counted;
}
