using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Counts the player's progress in the missions that are registered here.</summary>
public class MissionController<T> : IDisposable where T : ActionBasedMission
{
    private readonly PlayerActionObserver actions;
    private readonly GameHost host;

    /// <summary>The missions in the order of their registration.</summary>
    private readonly OrderedDictionary<string, T> missions = [];

    public MissionController(PlayerActionObserver actions, GameHost host)
    {
        this.actions = actions;
        this.host = host;
        actions.OnPlayerAction += HandlePlayerAction;
    }

    public event Action<T>? OnMissionScoreUpdated;

    /// <summary>Raised once, with the action that completes the mission.</summary>
    public event Action<T>? OnMissionCompleted;

    public void RegisterMission(T mission)
    {
        if (!missions.TryAdd(mission.GetUniqueId(), mission))
            host.Report($"Duplicate mission id '{mission.GetUniqueId()}'");
    }

    public void RegisterMissions(IReadOnlyList<T> all)
    {
        foreach (T mission in all)
            RegisterMission(mission);
    }

    public void UnregisterMission(T mission) => missions.Remove(mission.GetUniqueId());

    public void ClearMissions() => missions.Clear();

    public bool TryFindMission(string id, [MaybeNullWhen(false)] out T mission) => missions.TryGetValue(id, out mission);

    public void ClaimMission(string id) => missions.GetValueOrDefault(id)?.OnClaimed();

    public virtual void Dispose()
    {
        actions.OnPlayerAction -= HandlePlayerAction;
        GC.SuppressFinalize(this);
    }

    /// <summary>Returns whether the mission counts at the moment.</summary>
    protected virtual bool MissionPassUpdateRules(T mission) => true;

    private void HandlePlayerAction(PlayerActionData action)
    {
        try
        {
            foreach (T mission in missions.Values)
            {
                if (MissionPassUpdateRules(mission) && mission.TryUpdateScore(action))
                    Tell(mission);
            }
        }
        catch (Exception failure)
        {
            host.Note($"Error handling player action: {failure.Message}");
        }
    }

    private void Tell(T mission)
    {
        try
        {
            OnMissionScoreUpdated?.Invoke(mission);
            if (mission.IsCompleted)
                OnMissionCompleted?.Invoke(mission);
        }
        catch (Exception failure)
        {
            // A failure in one mission must not keep the others from counting.
            host.Report($"Counting {mission.GetUniqueId()}", failure);
        }
    }
}
