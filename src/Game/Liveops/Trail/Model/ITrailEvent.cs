namespace Kestrane.Tolvik;

/// <summary>An event that is played with a wheel, and leads along a trail with milestones.</summary>
public interface ITrailEvent
{
    /// <summary>The key of its table of bets.</summary>
    string BetConfigKey { get; }
    TrailGameConfig TrailGameConfig { get; }

    /// <summary>The table by which currencies grow with the level.</summary>
    string VCMultipliersId { get; }

    /// <summary>The currency that a spin costs.</summary>
    string CurrencyId { get; }
    int TrailLength { get; }

    /// <summary>The time from which spins are no longer sold.</summary>
    DateTime EndDate { get; }

    /// <summary>The player has reached the end, so there is nothing left to spin for.</summary>
    bool IsCompleted { get; }
}
