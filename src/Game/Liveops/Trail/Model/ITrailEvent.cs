namespace Kestrane.Tolvik;

/// <summary>An event that is played with a wheel, and leads along a trail with milestones.</summary>
public interface ITrailEvent
{
    /// <summary>The key of its table of bets.</summary>
    string BetConfigKey { get; }
    TrailGameConfig TrailGameConfig { get; }

    /// <summary>How currencies grow with the level.</summary>
    string VCMultipliersId { get; }

    /// <summary>What a spin costs.</summary>
    string CurrencyId { get; }
    int TrailLength { get; }

    /// <summary>When nobody sells spins any more.</summary>
    DateTime EndDate { get; }

    /// <summary>There is nothing left to spin for.</summary>
    bool IsCompleted { get; }
}
