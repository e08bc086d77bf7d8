using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Counts the player's progress in the duel's task. The server counts too, and its result is decisive.</summary>
public sealed class DuelMissionController(DuelEvent duelEvent, PlayerActionObserver actions, GameHost host)
    : MissionController<DuelMission>(actions, host)
{
    public const string TASK_ICON_KEY = "duel_task_icon";

    private readonly GameHost game = host;
    private bool isDuelActive;

    public DuelMission? CurrentMission { get; private set; }
    public long Goal => CurrentMission?.Goal ?? 0;
    public long Score => CurrentMission?.Score ?? 0;

    /// <summary>The picture of the task; null when the event has none.</summary>
    public Dictionary<string, object?>? TaskImage { get; private set; }

    public void SetDuelActive(bool isActive) => isDuelActive = isActive;

    /// <summary>Sets the task of the running duel, or of the next one.</summary>
    public void SetDuelMission(DuelStateResponse? response, DuelStateType state)
    {
        bool isNext = DuelUtils.IsAwaitingNextDuel(state);
        DuelTaskMission? task = isNext ? response?.next_task : response?.duel?.task;
        ClearCurrent();
        if (task == null)
            return;

        CurrentMission = new DuelMission(
            task, isNext ? "preview_" + task.id : response!.duel!.id ?? "", MissionDefinitionFactory.Create(task, text => game.Report(text)),
            new MissionProgressDto { score = isNext ? 0 : response!.duel!.player_progress });
        RegisterMission(CurrentMission);
        TaskImage = FindImage(CurrentMission);
    }

    public override void Dispose()
    {
        isDuelActive = false;
        ClearCurrent();
        base.Dispose();
    }

    protected override bool MissionPassUpdateRules(DuelMission mission) => isDuelActive;

    private void ClearCurrent()
    {
        if (CurrentMission != null)
            UnregisterMission(CurrentMission);
        CurrentMission = null;
    }

    /// <summary>Returns the picture for the counted action, or else the one for all tasks.</summary>
    private Dictionary<string, object?>? FindImage(DuelMission mission)
    {
        string wanted = (mission.MissionDefinition as VcMissionDefinition)?.VcItem ?? mission.Type.ToString();
        return Find(wanted) ?? Find(TASK_ICON_KEY);

        Dictionary<string, object?>? Find(string id) => duelEvent.DynamicImages.Find(image =>
            string.Equals(image.GetValueOrDefault("id") as string, id, StringComparison.OrdinalIgnoreCase));
    }
}
