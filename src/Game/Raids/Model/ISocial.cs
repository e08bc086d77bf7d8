using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A raid as its screen knows it.</summary>
public interface ISocial
{
    OpponentRecord Opponent { get; }
    RaidTerms Terms { get; }

    /// <summary>The coins so far, for a bet of 1.</summary>
    long GetPrize();
}
