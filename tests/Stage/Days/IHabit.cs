namespace Kestrane.Stage;

/// <summary>
/// Something that a <see cref="SimulatedPlayer"/> does when there is occasion for it. Needs no line anywhere: every class in this
/// project that implements it is found, and made once for each player.
/// </summary>
public interface IHabit
{
    /// <summary>Lower ones are asked first. Popups are closed at 10, islands built at 50 and bridges at 90.</summary>
    int Place { get; }

    /// <summary>Does one thing and says what it was, in the words of a sentence such as "a turn"; null when there is nothing to do.</summary>
    string? Act(SimulatedPlayer player);
}
