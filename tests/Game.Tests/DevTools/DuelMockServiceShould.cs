using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

/// <summary>One process has one stand-in, so this is one story.</summary>
public sealed class DuelMockServiceShould
{
    [Fact]
    public void PlayAStreakThatBreaksAndIsSaved()
    {
        var clock = new LentTime(TimeProvider.System.GetUtcNow());
        DuelMockService.Clock = clock;
        DuelMockService.ResetSimulation();
        string[] asked = [DuelMockService.DUEL_EVENT_NAME];
        Dictionary<string, UserLiveopEvent> events = [];
        DuelMockService.CreateDuelLiveops(events, asked, "");
        Assert.Empty(events);

        Assert.Equal(DuelStatus.ACTIVE, DuelMockService.StartDuel(null).status);
        DuelMockService.ReportPlayerProgress(1000);
        DuelStateResponse won = DuelMockService.GetDuelState();
        Assert.Equal((1, DuelOutcome.WON, DuelNextAction.REST), (won.wins, won.duel!.outcome, won.next_action));

        DuelMockService.AcknowledgeDuelResult();
        Assert.Equal(DuelStatus.BETWEEN_DUELS, DuelMockService.StartDuel("another one").status);
        DuelMockService.StartDuel(won.duel.id);
        clock.StandAt(clock.GetUtcNow().AddSeconds(DuelMockService.DuelDurationSeconds));
        Assert.Equal(DuelNextAction.RESTORE_STREAK, DuelMockService.GetDuelState().next_action);
        Assert.Equal(TolvikErrorCode.FailedPrecondition, Assert.Throws<TolvikException>(() => DuelMockService.StartDuel("duel_1_2")).error);
        Assert.Equal(1, DuelMockService.RestoreDuelStreak().wins);

        DuelMockService.MocksActive = true;
        DuelMockService.CreateDuelLiveops(events, asked, "EventPhaseCompleted");
        DuelMockService.MocksActive = false;
        Assert.Equal(2, events["Duel"].chain_index);
        Assert.Equal(DuelStatus.BETWEEN_DUELS, DuelMockService.GetDuelState().status);
        DuelMockService.Clock = TimeProvider.System;
    }
}
