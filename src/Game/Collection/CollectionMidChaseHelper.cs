using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows whether the player has seen a completed chase raise the album's prize.</summary>
public sealed class CollectionMidChaseHelper(MidChaseManager chases, SeasonalAlbumsManager albums) : IFeature
{
    private MidChaseMultiplierPhase phase;

    private enum MidChaseMultiplierPhase
    {
        Disabled,

        /// <summary>The cards that have just come have completed the chase. The player has yet to see what it brings.</summary>
        ApplyingInProgress,
        Applied
    }

    public bool IsApplyingInProgress => phase == MidChaseMultiplierPhase.ApplyingInProgress;
    public bool IsMultiplierApplied => phase == MidChaseMultiplierPhase.Applied;

    public void OnMidChaseActivated()
    {
        if (chases.IsEventActive && albums.IsEventActive)
            phase = chases.IsMidChaseComplete() ? MidChaseMultiplierPhase.Applied : MidChaseMultiplierPhase.Disabled;
    }

    public void OnCardsReceived()
    {
        if (phase == MidChaseMultiplierPhase.Disabled && chases.IsMidChaseComplete())
            phase = MidChaseMultiplierPhase.ApplyingInProgress;
    }

    public void OnMultiplierApplied() => phase = MidChaseMultiplierPhase.Applied;

    /// <summary>Nothing while no chase runs.</summary>
    /// <param name="toLocal">Makes the device's time of the server's.</param>
    public CollectionPageMidChaseData? GetCollectionMidChaseData(Func<DateTime, DateTime> toLocal) => !chases.IsEventActive || !albums.IsEventActive ? null : new(
        chases.GetTutorialType() == MidChaseTutorialType.None && chases.IsEventVisible, chases.IsLocked, chases.IsProgressAllowed,
        chases.IsMidChaseComplete(), IsMultiplierApplied, toLocal(chases.Event!.ActiveEndDate), chases.Event.DynamicImages, chases.Event.StartingLevelAvailable);
}
