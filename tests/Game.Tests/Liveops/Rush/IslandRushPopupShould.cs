using Kestrane.Ombrix;

namespace Kestrane.Tests.Liveops.Rush;

public sealed class IslandRushPopupShould
{
    /// <summary>Five of thirteen steps have room.</summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 4)]
    [InlineData(5, true, 0)]
    [InlineData(8, false, 4)]
    [InlineData(9, false, 8)]
    [InlineData(9, true, 4)]
    [InlineData(13, false, 8)]
    public void ShowTheStepThatMatters(int reached, bool isArriving, int first) =>
        Assert.Equal(first, IslandRushPopup.FindFirst(reached, steps: 13, places: 5, isArriving));
}
