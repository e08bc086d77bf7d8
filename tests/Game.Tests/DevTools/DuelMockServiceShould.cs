using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

/// <summary>The mock service is static, so a single test runs through all its states.</summary>
public sealed class DuelMockServiceShould
{
    [Fact]
    public void PlayAStreakThatBreaksAndIsSaved()
    {
        var clock = new LentTime(HeadlessGame.Today.GetUtcNow());
        DuelMockService.Clock = clock;
        DuelMockService.ResetSimulation();
        string[] asked = [DuelMockService.DUEL_EVENT_NAME];
        Dictionary<string, UserLiveopEvent> events = [];
        DuelMockService.CreateDuelLiveops(events, asked, "");
        Assert.Empty(events);

        Assert.Equal(DuelNextAction.REST, DuelMockService.GetDuelState().next_action);
        Assert.Equal((DuelStatus.ACTIVE, "duel_mock_1"), DuelMockService.StartDuel(null) is var first ? (first.status, first.duel!.id) : default);
        DuelMockService.ReportPlayerProgress(1000);
        DuelStateResponse won = DuelMockService.GetDuelState();
        Assert.Equal((1, DuelOutcome.WON, DuelNextAction.REST), (won.wins, won.duel!.outcome, won.next_action));

        DuelMockService.AcknowledgeDuelResult();
        Assert.Equal(DuelStatus.BETWEEN_DUELS, DuelMockService.StartDuel("another one").status);
        DuelMockService.StartDuel(won.duel.id);
        clock.StandAt(clock.GetUtcNow().AddSeconds(DuelMockService.DuelDurationSeconds));
        Assert.Equal(
            (DuelNextAction.RESTORE_STREAK, null), DuelMockService.GetDuelState() is var lost ? (lost.next_action, lost.next_task) : default);
        Assert.Equal(TolvikErrorCode.FailedPrecondition, Assert.Throws<TolvikException>(() => DuelMockService.StartDuel("duel_1_2")).error);
        Assert.Equal(1, DuelMockService.RestoreDuelStreak().wins);

        DuelMockService.MocksActive = true;
        DuelMockService.CreateDuelLiveops(events, asked, "EventPhaseCompleted");
        DuelMockService.MocksActive = false;
        Assert.Equal(2, events["Duel"].chain_index);
        Assert.Equal(DuelStatus.BETWEEN_DUELS, DuelMockService.GetDuelState().status);

        // An unseen result doesn't keep the duel open.
        DuelMockService.SetDuelState(DuelStatus.PENDING_RESULT);
        clock.StandAt(clock.GetUtcNow().AddMinutes(10));
        Assert.Equal(DuelStatus.CLOSED, DuelMockService.GetDuelState().status);
        DuelMockService.Clock = TimeProvider.System;
    }
}
