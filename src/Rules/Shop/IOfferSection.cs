using Kestrane.Tolvik;

namespace Kestrane.Rules;

/// <summary>A section of an offer. The player buys sections one by one.</summary>
public interface IOfferSection
{
    int SectionId { get; }

    /// <summary>Whether the section opens only after the one before it.</summary>
    bool IsSequential { get; }

    /// <summary>Whether buying the section opens the sections in <see cref="UnblockItems"/>.</summary>
    bool IsBlocker { get; }
    List<int> UnblockItems { get; }

    /// <summary>The id of a group of blockers, of which the player can buy only one.</summary>
    string ChoiceGroup { get; }

    /// <summary>How often the player has bought the section. <see cref="Availability"/> is the limit; 0 for none.</summary>
    int Usages { get; }
    int Availability { get; }

    /// <summary>Whether buying this section brings all others at once. It doesn't count as one of them.</summary>
    bool IsBuyAll => false;

    /// <summary>Whether the player gets the section for buying all others.</summary>
    bool IsGrandPrize => false;

    /// <summary>The number of sections of the offer that the player can buy; 0 for all.</summary>
    int PurchaseLimit => 0;

    /// <summary>The popup that the section names.</summary>
    string? PopupName => null;

    /// <summary>The goals of the offer's bar. See <see cref="OfferPopups.FindBar"/>.</summary>
    List<Mission>? Missions => null;
}
