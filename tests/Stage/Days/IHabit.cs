namespace Kestrane.Stage;

/// <summary>
/// An action that a <see cref="SimulatedPlayer"/> takes when it is possible. Every class in this project that implements it is found, and
/// created once for each player.
/// </summary>
public interface IHabit
{
    /// <summary>The order of the habits; the lowest is asked first. Popups are closed at 10, islands built at 50 and bridges at 90.</summary>
    int Place { get; }

    /// <summary>Takes one action and returns a name for it that fits into a sentence, such as "a turn"; null when there is nothing to do.</summary>
    string? Act(SimulatedPlayer player);
}
