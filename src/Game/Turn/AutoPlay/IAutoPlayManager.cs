using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>What other features may do to auto-play.</summary>
public interface IAutoPlayManager
{
    int StartingLevelAvailable { get; }
    bool IsAutoPlayLock();

    /// <summary>The popup that tells what auto-play is; the caller opens it.</summary>
    Task<PopUp?> RenderAutoPlayPopupOnEvent();
    void StopAutoPlay();
    void PauseAutoPlay();
    void ResumeAutoPlay();
}
