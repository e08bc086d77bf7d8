namespace Kestrane.Tolvik;

/// <summary>Decides what pillars reveal while it runs. Meanwhile, the outcomes that the server has planned wait.</summary>
public interface IOutcomeScript
{
    /// <summary>Returns the outcome for the next pillar; null while the script isn't running.</summary>
    IBucketItem? GetNextItem();
}
