namespace Kestrane.Ombrix;

/// <summary>Leads into the chase.</summary>
public interface IMidChaseEntryPopup
{
    /// <param name="popupClosedCallback">True: the player wants to see it at once.</param>
    Task Render(Action<bool> popupClosedCallback, IReadOnlyList<Dictionary<string, object?>>? dynamicImages);
}
