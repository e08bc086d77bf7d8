using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>An event that may open its popup by itself.</summary>
public interface IIntroducesItself
{
    bool ShowEntryPopup();

    /// <summary>Filled, but not opened. From now on it counts as seen.</summary>
    Task<PopUp?> RenderEntryPopup();
}
