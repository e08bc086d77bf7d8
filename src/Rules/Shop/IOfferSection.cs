namespace Kestrane.Rules;

/// <summary>A part of an offer that is bought piece by piece.</summary>
public interface IOfferSection
{
    /// <summary>Its place in the offer.</summary>
    int SectionId { get; }

    /// <summary>Opens after the one before it.</summary>
    bool IsSequential { get; }

    /// <summary>Buying it opens others.</summary>
    bool IsBlocker { get; }
    List<int> UnblockItems { get; }

    /// <summary>Of blockers of one group only one can be taken.</summary>
    string ChoiceGroup { get; }

    /// <summary>How often it was bought, and how often it can be; 0 for as often as one likes.</summary>
    int Usages { get; }
    int Availability { get; }

    /// <summary>Brings all others at once, and doesn't count among them.</summary>
    bool IsBuyAll => false;

    /// <summary>So many sections can be bought; 0 for all.</summary>
    int PurchaseLimit => 0;
}
