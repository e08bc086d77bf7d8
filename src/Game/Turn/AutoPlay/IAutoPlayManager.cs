using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Auto-play, as other features use it.</summary>
public interface IAutoPlayManager
{
    int StartingLevelAvailable { get; }
    bool IsAutoPlayLock();

    /// <summary>Fills the popup that explains auto-play; the caller opens it.</summary>
    Task<PopUp?> RenderAutoPlayPopupOnEvent();
    void StopAutoPlay();
    void PauseAutoPlay();
    void ResumeAutoPlay();
}
