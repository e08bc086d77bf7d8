namespace Kestrane.Rules;

/// <summary>A player's progress towards the rewards for invited friends.</summary>
/// <param name="Counter">Rewards of this round that were taken.</param>
/// <param name="Rounds">Rounds that are complete.</param>
public readonly record struct InviteProgress(int Counter, int Rounds)
{
    /// <summary>The progress after one more reward.</summary>
    /// <param name="size">Rewards in a round.</param>
    public InviteProgress Next(int size) => Counter < size - 1 ? this with { Counter = Counter + 1 } : new(0, Rounds + 1);
}
