using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public class OfferSectionsShould
{
    /// <summary>Each case has the purchases of each section and the limit, then the section whose turn it is, and the open ones.</summary>
    [Theory]
    [InlineData(new[] { 0, 0, 0 }, 1, 0, new[] { 1 })]
    [InlineData(new[] { 1, 0, 0 }, 1, 1, new[] { 2 })]
    [InlineData(new[] { 1, 1, 0 }, 1, 2, new[] { 3 })]
    [InlineData(new[] { 1, 0, 0 }, 0, 1, new[] { 1, 2 })]
    [InlineData(new[] { 2, 2, 2 }, 2, 2, new int[0])]
    [InlineData(new[] { 2, 2, 2 }, 3, 0, new[] { 1 })]
    public void OpenOneAfterTheOther(int[] usages, int availability, int first, int[] open)
    {
        Section[] offer = [.. usages.Select((count, i) => new Section(i + 1, count, availability, IsSequential: true))];

        Assert.Equal(first, OfferSections.FirstActiveIndex(offer));
        Assert.Equal(open, OfferSections.GetActiveItemsSectionIds(offer).Order());
    }

    /// <summary>Of two branches the player takes one. Sections on the other branch never open.</summary>
    [Fact]
    public void CloseTheBranchThatWasNotChosen()
    {
        Section[] offer =
        [
            new(1, Usages: 1) { IsBlocker = true, ChoiceGroup = "A", UnblockItems = [3] },
            new(2) { IsBlocker = true, ChoiceGroup = "A", UnblockItems = [4] },
            new(3),
            new(4),
        ];

        Assert.Equal([3], OfferSections.GetActiveItemsSectionIds(offer));
        Assert.Equal([3], OfferSections.GetNewlyUnlockedItemsSectionIds(offer[0], offer));
        Assert.Equal([2, 4], OfferSections.GetPermanentlyBlockedSectionIds(offer).Order());
        Assert.Equal(2, OfferSections.CurrentProgressIndex(offer));
        Assert.False(OfferSections.IsSoldOut(offer));
        Assert.True(OfferSections.IsSoldOut([offer[0], offer[1], offer[2] with { Usages = 1 }, offer[3]]));
    }

    /// <summary>After everything was bought in one purchase, the single sections can't be bought any more.</summary>
    [Fact]
    public void BeSoldOutWhenAllWasBoughtAtOnceOrNoMoreMayBe()
    {
        Assert.True(OfferSections.IsSoldOut([new Section(1), new Section(2), new Section(3, Usages: 1) { IsBuyAll = true }]));
        Assert.True(OfferSections.IsSoldOut([new Section(1, Usages: 1), new Section(2, Usages: 1), new Section(3) { IsBuyAll = true }]));
        Section[] limited = [new(1, Usages: 1) { PurchaseLimit = 2 }, new(2) { PurchaseLimit = 2 }, new(3) { PurchaseLimit = 2 }];
        Assert.False(OfferSections.IsSoldOut(limited));
        Assert.True(OfferSections.IsSoldOut([limited[0], limited[1] with { Usages = 1 }, limited[2]]));
    }

    [Fact]
    public void WaitForAllThatOpenASectionAndSurviveACircle()
    {
        Section[] two = [new(1, Usages: 1) { IsBlocker = true, UnblockItems = [3] }, new(2) { IsBlocker = true, UnblockItems = [3] }, new(3)];
        Assert.Equal([2], OfferSections.GetActiveItemsSectionIds(two));

        Section[] circle = [new(1) { IsBlocker = true, UnblockItems = [2] }, new(2) { IsBlocker = true, UnblockItems = [1] }];
        Assert.Empty(OfferSections.GetPermanentlyBlockedSectionIds(circle));
    }

    /// <summary>The purchase of everything is open only to players who have bought no section yet, and leaves none to buy.</summary>
    [Theory]
    [InlineData(0, 0, new[] { 1, 2, 3 }, false)]
    [InlineData(1, 0, new[] { 2 }, false)]
    [InlineData(0, 1, new int[0], true)]
    public void SellAllOfThemAtOnce(int firstTaken, int allTaken, int[] open, bool isCompleted)
    {
        Section[] offer = [new(1, firstTaken), new(2), new(3, allTaken) { IsBuyAll = true }];

        Assert.Equal(open, OfferSections.GetActiveItemsSectionIds(offer).Order());
        Assert.Equal(isCompleted, OfferSections.IsCompleted(offer));
        Section[] single = [new(1, 1), new(2, 1), new(3) { IsBuyAll = true }];
        Assert.True(OfferSections.IsCompleted(single));
    }

    private sealed record Section(int SectionId, int Usages = 0, int Availability = 1, bool IsSequential = false) : IOfferSection
    {
        public bool IsBlocker { get; init; }
        public List<int> UnblockItems { get; init; } = [];
        public string ChoiceGroup { get; init; } = "";
        public bool IsBuyAll { get; init; }
        public int PurchaseLimit { get; init; }
    }
}
