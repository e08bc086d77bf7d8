namespace Kestrane.Rules;

/// <summary>A player's progress towards the rewards for invited friends.</summary>
/// <param name="Counter">The number of rewards that the player has got in this round.</param>
/// <param name="Rounds">The number of completed rounds.</param>
public readonly record struct InviteProgress(int Counter, int Rounds)
{
    /// <summary>Returns the progress after one more reward.</summary>
    /// <param name="size">The number of rewards in a round.</param>
    public InviteProgress Next(int size) => Counter < size - 1 ? this with { Counter = Counter + 1 } : new(0, Rounds + 1);
}
