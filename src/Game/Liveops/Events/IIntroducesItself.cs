using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>An event that may open its popup by itself.</summary>
public interface IIntroducesItself
{
    /// <summary>The name by which the server knows the event.</summary>
    string LiveopsID { get; }

    bool ShowEntryPopup();

    /// <summary>Fills the popup without opening it, and marks it as seen.</summary>
    Task<PopUp?> RenderEntryPopup();

    /// <summary>Goes over to the next phase. False when there is none.</summary>
    bool ActivateNextPhase();
}
