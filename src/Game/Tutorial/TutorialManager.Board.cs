/*
 * Connects the board, the build button and the tutorial's script. FollowBoard subscribes the
 * handlers; from then on finds advance the tutorial, failed bridges are counted by the script, and
 * the script answers through Help when the board's assistance changes. EndTurn saves the step
 * reached and picks the next hint.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Follows the player's turns on the board, and shows the hints for building bridges.</summary>
internal sealed partial class TutorialManager
{
    /// <summary>
    /// Call it once, after router is set: a second Help handler would find the assistance already
    /// off and clear hasJustLearnt again.
    /// </summary>
    private void FollowBoard()
    {
        GamePlayManager board = router.board;
        router.buildButton.OnButtonClicked += () => Hint(MainTabEnum.babyStepHold);
        router.buildButton.OnButtonReleased.Add(() => Hint(MainTabEnum.babyStepRelease));
        board.OnRoadOnMaxLength += () => Hint(MainTabEnum.babyStepReleasePoint);
        board.OnFail.Add(() => Hint(MainTabEnum.babyStepFail));
        board.OnFail.Add(script.BridgeFail);
        board.OnTurnEnded.Add(EndTurn);
        script.OnChangeBabyStep += Help;
        script.OnStepComplete += (part, failCount) => Report(part, failCount);
        treasures.OnCollectableGranted += Find;
    }

    private void Find(string id, Task<ProcessTurnResult>? turn)
    {
        if (!player.IsInTutorial)
            return;

        StepCompleted();
        if (id == SHIELD)
            TellOfShield().Forget("Telling what shields are for");
    }

    private async Task TellOfShield()
    {
        Say("A shield! It guards your island.");
        await host.Clock.GameDelay(SECONDS_TO_READ, router.UntilDestroyed);
        guide.BeQuiet();
    }

    /// <summary>Saves the progress after a turn, when everything is paid.</summary>
    private void EndTurn()
    {
        if (!player.IsInTutorial)
            return;

        progress.Save(script.CurrentStep);
        // Rendered directly, because Hint shows nothing once the assistance is off.
        if (hasJustLearnt)
            buildGuide.Render(MainTabEnum.babyStepEnd);
        hasJustLearnt = false;
        Hint(MainTabEnum.babyStep);
    }

    private void Help(bool isOn)
    {
        // Read before SetBabyStep changes it, since only a switch from on to off counts as having
        // learnt.
        bool wasOn = router.board.IsBabySteps;
        router.board.SetBabyStep(isOn);
        // The script raises CurrentStep before it calls this, so after the last step IsComplete is
        // already true and "Your turn!" isn't shown.
        hasJustLearnt = wasOn && !isOn && !script.IsComplete;
    }

    /// <summary>Shows a hint while the board helps, but never the same one twice in a row.</summary>
    private void Hint(MainTabEnum hint)
    {
        if (!player.IsInTutorial || !router.board.IsBabySteps || hint == shownHint)
            return;

        shownHint = hint;
        buildGuide.Render(hint);
    }
}
