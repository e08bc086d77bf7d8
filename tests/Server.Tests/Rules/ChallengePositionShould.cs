using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class ChallengePositionShould
{
    private static readonly ChallengeStep[] way = [Step(1, 2, 3), Step(4, 5)];

    private static readonly Dictionary<int, AnimalChallengePrize> milestones =
        new[] { 600, 100, 250 }.ToDictionary(score => score, _ => new AnimalChallengePrize());

    [Fact]
    public void GoThroughAllPartsInOrder()
    {
        List<ChallengePosition> seen = [default];
        while (!seen[^1].IsAtEnd(way))
            seen.Add(seen[^1].Next(way));

        Assert.Equal([new(0, 0, 0), new(0, 1, 1), new(0, 2, 3), new(1, 0, 6), new(1, 1, 10), new(2, 0, 15)], seen);
    }

    [Theory]
    [InlineData(90, 110, new[] { 100 })]
    [InlineData(240, 640, new[] { 250, 600 })]
    [InlineData(80, 100, new[] { 100 })]
    [InlineData(100, 120, new int[0])]
    public void GiveEachPrizeOnce(int before, int after, int[] given) =>
        Assert.Equal(given, ChallengePosition.FindPrizes(milestones, before, after).Keys);

    private static ChallengeStep Step(params int[] prices) =>
        new() { challenge_substeps = [.. prices.Select(price => new ChallengeSubstep { price = price })] };
}
