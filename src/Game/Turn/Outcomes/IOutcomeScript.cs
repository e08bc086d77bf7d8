namespace Kestrane.Tolvik;

/// <summary>Decides what pillars reveal for as long as it runs. What the server has ahead waits meanwhile.</summary>
public interface IOutcomeScript
{
    /// <summary>For the next pillar; nothing while the script doesn't run.</summary>
    IBucketItem? GetNextItem();
}
