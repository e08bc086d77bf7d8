using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows whether a completed chase has raised the album's prize, or will.</summary>
public sealed class CollectionMidChaseHelper(MidChaseManager chases, SeasonalAlbumsManager albums) : IFeature
{
    private MidChaseMultiplierPhase phase;

    private enum MidChaseMultiplierPhase
    {
        Disabled,

        /// <summary>The cards that have just come have completed the chase. The player has yet to see what it brings.</summary>
        ApplyingInProgress,

        /// <summary>The album was complete before: the next time that it is will bring more.</summary>
        WaitingRecompletion,
        Applied
    }

    public bool IsApplyingInProgress => phase == MidChaseMultiplierPhase.ApplyingInProgress;
    public bool IsWaitingRecompletion => phase == MidChaseMultiplierPhase.WaitingRecompletion;
    public bool IsMultiplierApplied => phase == MidChaseMultiplierPhase.Applied;

    public void OnMidChaseActivated(bool isSeasonAlbumFinished)
    {
        if (chases.IsEventActive && albums.IsEventActive)
        {
            phase = !chases.IsMidChaseComplete() ? MidChaseMultiplierPhase.Disabled
                : albums.IsMidChaseApplied || !isSeasonAlbumFinished ? MidChaseMultiplierPhase.Applied
                : MidChaseMultiplierPhase.WaitingRecompletion;
        }
    }

    public void OnCardsReceived(bool isSeasonAlbumFinished)
    {
        if (phase == MidChaseMultiplierPhase.Disabled && chases.IsMidChaseComplete())
            phase = isSeasonAlbumFinished ? MidChaseMultiplierPhase.WaitingRecompletion : MidChaseMultiplierPhase.ApplyingInProgress;
    }

    public void OnMultiplierApplied() => phase = MidChaseMultiplierPhase.Applied;

    /// <summary>Nothing while no chase runs.</summary>
    /// <param name="toLocal">Makes the device's time of the server's.</param>
    public CollectionPageMidChaseData? GetCollectionMidChaseData(Func<DateTime, DateTime> toLocal) => !chases.IsEventActive || !albums.IsEventActive ? null : new(
        chases.GetTutorialType() == MidChaseTutorialType.None && chases.IsEventVisible, chases.IsLocked, chases.IsProgressAllowed,
        chases.IsMidChaseComplete(), IsMultiplierApplied, toLocal(chases.Event!.ActiveEndDate), chases.Event.DynamicImages, chases.Event.StartingLevelAvailable);
}
