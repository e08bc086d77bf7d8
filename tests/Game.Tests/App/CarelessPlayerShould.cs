using Kestrane.Stage;

namespace Kestrane.Tests.App;

/// <summary>Players who press whatever a finger can reach, on any day and level, also while something ends.</summary>
public sealed class CarelessPlayerShould
{
    /// <summary>Short runs always have the same lives.</summary>
    public static TheoryData<int> Lives =>
        [.. Enumerable.Range(Length.Of(brief: 101, full: HeadlessGame.Seed), Length.Of(brief: 2, full: 100))];

    [Theory]
    [MemberData(nameof(Lives))]
    public void AlwaysFindTheWayBackToBuildingWithEqualBooks(int seed)
    {
        SimulationException? failure = CarelessLife.Play(seed).Failure;
        Assert.True(failure == null, failure?.ToString());
    }
}
