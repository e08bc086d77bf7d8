namespace Kestrane.Ombrix;

/// <summary>A place in a view that shows prizes.</summary>
public interface IPrizePanel
{
    /// <summary>What is won, by its keys. Done when all of it is seen.</summary>
    Task Render(Dictionary<string, object?>? prizes);

    void ReleaseImages();
}
