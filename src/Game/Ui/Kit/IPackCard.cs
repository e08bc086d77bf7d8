namespace Kestrane.Ombrix;

public interface IPackCard
{
    Rect Rect { get; }

    /// <summary>From 1 to 5.</summary>
    int Rarity { get; }
    void LayFaceDown();
    Task TurnOver(float seconds);
}
