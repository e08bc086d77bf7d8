namespace Kestrane.Tolvik;

/// <summary>
/// The player's characters at one moment and, during a challenge, the progress in it. An item is a part of a step, a level is a step, and a milestone
/// is a prize. The current ones are counted from 1.
/// </summary>
public readonly record struct CharactersAnalyticsData
{
    public bool IsEventActive { get; init; }
    public bool IsInTutorial { get; init; }
    public int PlayerLevel { get; init; }
    public int TotalCharactersUnlocked { get; init; }
    public DateTime StartDate { get; init; }
    public DateTime EndDate { get; init; }
    public bool IsScripted { get; init; }
    public string? VCMultiplierId { get; init; }
    public string? EventConfigId { get; init; }
    public string? CurrentCharacterId { get; init; }
    public int TotalItemsCompleted { get; init; }
    public int TotalLevelsCompleted { get; init; }
    public int TotalMilestonesCompleted { get; init; }
    public int TotalMilestoneBarPoints { get; init; }
    public int CurrentScore { get; init; }
    public long CurrentAnimalTokens { get; init; }
    public CatalogItem? GrandPrizeItem { get; init; }
    public IReadOnlyList<string>? OwnedCharacters { get; init; }
    public int CurrentMilestone { get; init; }
    public int CurrentLevel { get; init; }
    public int CurrentItem { get; init; }
    public int ItemCost { get; init; }
    public int LevelTotalCost { get; init; }
    public int ItemsInLevel { get; init; }
    public int TotalLevelsInEvent { get; init; }
}
