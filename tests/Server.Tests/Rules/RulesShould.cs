using System.Numerics;
using CsCheck;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

/// <summary>Tests the rules that game and server share.</summary>
public class RulesShould
{
    private static readonly DateTimeOffset start = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Read as local times, the server's dates would leave a building unfinished for hours in all time zones east of Greenwich.
    /// </summary>
    [Fact]
    public void ReadTheServersDatesAsUniversalOnes()
    {
        DateTime read = Dates.ReadServerDate("2026-01-05T12:00:00Z");
        Assert.Equal((start.UtcDateTime, DateTimeKind.Utc), (read, read.Kind));
    }

    /// <summary>
    /// However often the player's energy is counted, the same time brings the same steps: none is lost, and none is paid twice.
    /// </summary>
    [Fact]
    public void PayElapsedTimeExactlyOnce() =>
        Gen.Select(Gen.Int[1, 600], Gen.Int[1, 9], Gen.Int[0, 5000].Array[1, 30]).Sample((period, steps, pauses) =>
        {
            var clock = new EnergyClock(1_000_000_000, period, steps);
            DateTimeOffset anchor = start, now = start;
            long balance = 0;
            foreach (int pause in pauses)
            {
                now = now.AddSeconds(pause);
                long granted = clock.Due(clock.Elapsed(anchor, now, balance), balance);
                balance += granted;
                anchor = clock.AfterGrant(anchor, now, granted, balance);
            }

            Assert.Equal(pauses.Sum() / period * (long)steps, balance);
            Assert.Equal(period - pauses.Sum() % period, clock.SecondsToNext(clock.Elapsed(anchor, now, balance)));
        });

    [Theory]
    [InlineData(750, 10, 10)]
    [InlineData(750, 95, 5)]
    [InlineData(299, 10, 0)]
    [InlineData(750, 130, 0)]
    [InlineData(int.MaxValue, 0, 100)]
    public void FillStepsUpToTheCap(int elapsed, long balance, long due) => Assert.Equal(due, new EnergyClock(100, 300, 5).Due(elapsed, balance));

    [Fact]
    public void NeverTurnCoinsIntoADebt() =>
        Gen.Select(Gen.Int, Gen.Int, Gen.Int).Sample((gap, value, bet) =>
        {
            BigInteger exact = gap > 0 && value > 0 && bet > 0 ? new BigInteger(gap) * value * bet : 0;
            Assert.Equal((long)BigInteger.Min(exact, long.MaxValue), TurnCoins.Won(gap, value, bet));
        });

    [Fact]
    public void TurnShieldsBeyondTheHolderIntoSteps() =>
        Gen.Select(Gen.Long[0, 6], Gen.Long[0, 100]).Sample((held, won) =>
        {
            (long shields, long steps) = Shields.Split(held, won);
            Assert.Equal(won, shields + steps);
            Assert.Equal(Math.Max(held, Math.Min(held + won, 3)), held + shields);
        });

    [Theory]
    [InlineData(12, 1000, 1500)]
    [InlineData(12, 1010, 1600)]
    [InlineData(30, 400, 800)]
    [InlineData(30, 404, 810)]
    public void ScalePrizesThenRoundThemUp(int level, long amount, long prize)
    {
        var config = new VCMultipliersConfig
        {
            VCMultipliers = { ["m"] = new() { ["CN"] = new() { ["12"] = 1.5, ["-1"] = 2 }, ["GM"] = new() { ["-1"] = 1.5 } } },
            VCMultipliersRoundData = { ["m"] = new() { ["CN"] = [new(0, 999, 10), new(1000, -1, 100)] } },
        };

        Assert.Equal(prize, PrizeScaling.Scale(config, "m", level, "CN", amount));
        Assert.Equal(10, PrizeScaling.Scale(config, "m", level, "GM", 7));
        Assert.Equal(amount, PrizeScaling.Scale(config, "another", level, "CN", amount));
    }

    [Theory]
    [InlineData(-1_234, -1_234)]
    [InlineData(999, 999)]
    [InlineData(1_009, 1_000)]
    [InlineData(1_234_567, 1_230_000)]
    [InlineData(1_999_999_999, 1_990_000_000)]
    public void RoundAmountsToReadableOnes(long amount, long shown) => Assert.Equal(shown, Amounts.Round(amount));

    [Theory]
    [InlineData(25, 10, FLOAT_ROUNDING_TYPE.CLOSEST, 20)]
    [InlineData(35, 10, FLOAT_ROUNDING_TYPE.CLOSEST, 40)]
    [InlineData(21, 10, FLOAT_ROUNDING_TYPE.UP, 30)]
    [InlineData(29, 10, FLOAT_ROUNDING_TYPE.DOWN, 20)]
    [InlineData(30, 10, FLOAT_ROUNDING_TYPE.UP, 30)]
    [InlineData(2.5, 0, FLOAT_ROUNDING_TYPE.DOWN, 2.5)]
    public void RoundPrizesToAStep(double prize, long step, FLOAT_ROUNDING_TYPE towards, double expected) =>
        Assert.Equal(expected, Amounts.RoundOffToNearestRoundValueByRoundType(prize, step, towards));

    [Fact]
    public void CountFinishedBoostsInFullAndTheRunningOneByItsTime()
    {
        var building = new BuildClock(start.AddSeconds(-1000), 3600, 2, start.AddSeconds(-100), 600, 2);

        Assert.Equal(1900, building.RemainingSeconds(start));
        Assert.Equal(32, IslandPrices.FinishNow(1900, minutePrice: 1));
        // 500 s later the second boost ends too.
        Assert.Equal(3600 - 1500 - 1200, building.RemainingSeconds(start.AddSeconds(500)));
        Assert.Equal(0, building.RemainingSeconds(start.AddHours(1)));
    }

    [Fact]
    public void RoundPricesInThePlayersFavour()
    {
        Assert.Equal(249, IslandPrices.Repair(999, 0.25m));
        Assert.Equal(700, IslandPrices.Discounted(1000, 0.3f));
        Assert.Equal(2699, IslandPrices.Discounted(2999, 0.1f));
    }
}
