using Kestrane.Tarnhold;

namespace Kestrane.Tests.Analytics;

public sealed class RewardsJsonShould
{
    [Theory]
    [InlineData("""{"a":1,"b":{"x":1}}""", """{"b":{"y":2},"c":3}""", """{"a":1,"b":{"y":2},"c":3}""")]
    [InlineData(" ", """{"a":1}""", """{"a":1}""")]
    [InlineData("""{"a":1}""", "null", """{"a":1}""")]
    public void MergeWholeMembers(string before, string added, string after)
    {
        var target = new Dictionary<string, string> { ["k"] = before };

        RewardsJson.AddOrMergeJson(target, "k", added);

        Assert.Equal(after, target["k"]);
    }

    [Fact]
    public void NameRewardsTheSameInEveryEvent()
    {
        Assert.Equal("""{"coins":100,"steps":5}""", RewardsJson.ConvertToRewardsJson(new Dictionary<string, int> { ["Coins"] = 100, ["steps"] = 5 }));
        Assert.Throws<ArgumentException>(() => RewardsJson.ConvertToRewardsJson(new Dictionary<string, int> { ["CN"] = 1, ["cn"] = 2 }));
        Assert.Equal(new() { ["cn"] = 2 }, RewardsJson.ConvertKeysToLowercase(new Dictionary<string, long> { ["CN"] = 1, ["cn"] = 2 }));
    }
}
