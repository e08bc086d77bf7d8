using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public class TriggersShould
{
    private static readonly string list = """
        [
            { "id": "AppLoad", "properties": { "Level": { "min": 5, "max": 10 } }, "priority": 2 },
            { "id": "AppLoad", "properties": { "Level": { "min": 20, "max": -1 } }, "priority": 1 },
            { "id": "PostAppLoad", "properties": { "CN": { "max": 500 } }, "priority": -3 },
            { "id": "AfterPurchasePromotionIds", "preemptivePromotionIds": ["1042"] },
            { "id": "OnMultiOfferComplete", "multiOfferId": "spring" },
            { "id": "EventPhaseCompleted", "liveopsId": "trail" },
            { "id": "WinRace" }
        ]
        """;

    private readonly Triggers triggers = new(JsonSerializer.Deserialize<List<Trigger>>(list));

    public static TheoryData<bool, string, string, object?> Moments => new()
    {
        { true, "AppLoad", "Level", 5 },
        { true, "AppLoad", "Level", 10 },
        { false, "AppLoad", "Level", 11 },
        { true, "AppLoad", "Level", 3000 },
        { true, "AppLoad", "CN", 11L },
        { true, "AppLoad", "Level", "none" },
        { false, "appload", "Level", 5 },
        { true, "PostAppLoad", "CN", -500L },
        { false, "PostAppLoad", "CN", 501L },
        { true, "AfterPurchasePromotionIds", "preemptivePromotionId", 1042 },
        { false, "AfterPurchasePromotionIds", "preemptivePromotionId", "7" },
        { false, "AfterPurchasePromotionIds", "preemptivePromotionId", null },
        { false, "WinRace", "preemptivePromotionId", 1 },
        { true, "OnMultiOfferComplete", "multiOfferId", "spring" },
        { false, "OnMultiOfferComplete", "multiOfferId", "autumn" },
        { true, "EventPhaseCompleted", "liveops_id", "trail" },
        { false, "EventPhaseCompleted", "liveops_id", "dice" },
        { true, "EventPhaseCompleted", "chain_index", 0 },
        { false, "EventPhaseCompleted", "chain_index", 1 }
    };

    [Theory]
    [MemberData(nameof(Moments))]
    public void MatchTheirMomentWhenAllConditionsAreMet(bool isMet, string moment, string property, object? value) =>
        Assert.Equal(isMet, triggers.ArePropertiesMet(moment, new Dictionary<string, object?> { [property] = value }));

    [Theory]
    [InlineData("AppLoad", 2)]
    [InlineData("PostAppLoad", 10)]
    [InlineData("WinRace", 10)]
    public void ReturnThePriorityOfEachMoment(string moment, int priority) => Assert.Equal(priority, triggers.GetPriority(moment));

    [Fact]
    public void NeverMatchWithoutAnyTriggers() =>
        Assert.False(new Triggers(null).ArePropertiesMet("AppLoad", new Dictionary<string, object?>()));
}
