namespace Kestrane.Tolvik;

/// <summary>The server's answer at the end of a raid, which says which events count it.</summary>
public sealed class SocialCompleteResult
{
    public SocialGameReward gae_prize_reward = new(), tournament_a_prize_reward = new(), tournament_b_prize_reward = new();

    /// <summary>Whether the server knows of the turn that has led to the raid, and has paid.</summary>
    public bool is_counted;
}
