namespace Kestrane.Ombrix;

/// <summary>A set is complete, and this is its prize.</summary>
public interface ISetCompletePopup
{
    /// <param name="setData">The set with its "dynamicImages" and "prizes".</param>
    Task Render(IReadOnlyDictionary<string, object?> setData);
}
