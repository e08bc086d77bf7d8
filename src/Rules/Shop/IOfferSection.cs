namespace Kestrane.Rules;

/// <summary>A part of an offer that is bought piece by piece.</summary>
public interface IOfferSection
{
    int SectionId { get; }

    /// <summary>The section opens after the one before it.</summary>
    bool IsSequential { get; }

    /// <summary>Buying the section opens others.</summary>
    bool IsBlocker { get; }
    List<int> UnblockItems { get; }

    /// <summary>Of the blockers in one group, the player can take only one.</summary>
    string ChoiceGroup { get; }

    /// <summary>How often it was bought, and how often it can be; 0 for as often as one likes.</summary>
    int Usages { get; }
    int Availability { get; }

    /// <summary>Buying this section brings all others at once; it doesn't count as one of them.</summary>
    bool IsBuyAll => false;

    /// <summary>Given when all others have been taken.</summary>
    bool IsGrandPrize => false;

    /// <summary>How many sections of the offer can be bought; 0 for all.</summary>
    int PurchaseLimit => 0;
}
