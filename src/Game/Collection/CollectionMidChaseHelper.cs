using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Remembers whether the player has seen a completed chase raise the album's prize.</summary>
public sealed class CollectionMidChaseHelper(MidChaseManager chases, SeasonalAlbumsManager albums) : IFeature
{
    private MidChaseMultiplierPhase phase;

    private enum MidChaseMultiplierPhase
    {
        Disabled,

        /// <summary>New cards have completed the chase, and the player hasn't seen the raised prize yet.</summary>
        ApplyingInProgress,

        /// <summary>
        /// An earlier chase has raised this album's prize already. The current chase raises the next prize, after the player begins the album
        /// again.
        /// </summary>
        WaitingRecompletion,
        Applied
    }

    public bool IsApplyingInProgress => phase == MidChaseMultiplierPhase.ApplyingInProgress;
    public bool IsWaitingRecompletion => phase == MidChaseMultiplierPhase.WaitingRecompletion;
    public bool IsMultiplierApplied =>
        phase == MidChaseMultiplierPhase.Applied || (!IsApplyingInProgress && !albums.IsMidChaseApplied && albums.WonChase != null);

    public void OnMidChaseActivated()
    {
        if (chases.IsEventActive && albums.IsEventActive)
            phase = chases.IsMidChaseComplete() ? MidChaseMultiplierPhase.Applied : MidChaseMultiplierPhase.Disabled;
    }

    /// <param name="isOfChase">Whether cards of the chase that the player didn't have are among them.</param>
    public void OnCardsReceived(bool isOfChase)
    {
        if (chases.FindRaise() is { } raise && (isOfChase || (!albums.IsMidChaseApplied && albums.WonChase == null)))
            albums.WonChase = albums.WonChase?.And(raise) ?? raise;
        if (phase == MidChaseMultiplierPhase.Disabled && chases.IsMidChaseComplete())
            phase = albums.IsMidChaseApplied ? MidChaseMultiplierPhase.WaitingRecompletion : MidChaseMultiplierPhase.ApplyingInProgress;
    }

    public void OnMultiplierApplied() => phase = MidChaseMultiplierPhase.Applied;

    /// <summary>Describes the chase for the album's page. Null while no chase is running.</summary>
    /// <param name="toLocal">Converts server time to local time.</param>
    public CollectionPageMidChaseData? GetCollectionMidChaseData(Func<DateTime, DateTime> toLocal) =>
        !chases.IsEventActive || !albums.IsEventActive ? null : new(
            chases.GetTutorialType() == MidChaseTutorialType.None && chases.IsEventVisible, chases.IsLocked, chases.IsProgressAllowed,
            chases.IsMidChaseComplete(), IsMultiplierApplied, toLocal(chases.Event!.ActiveEndDate), chases.Event.DynamicImages,
            chases.Event.StartingLevelAvailable);
}
