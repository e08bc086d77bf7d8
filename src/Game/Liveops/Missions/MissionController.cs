using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Lets the missions that are registered with it count what the player does.</summary>
public class MissionController<T> : IDisposable where T : ActionBasedMission
{
    private readonly PlayerActionObserver actions;
    private readonly GameHost host;

    /// <summary>In the order of their registration.</summary>
    private readonly OrderedDictionary<string, T> missions = [];

    public MissionController(PlayerActionObserver actions, GameHost host)
    {
        this.actions = actions;
        this.host = host;
        actions.OnPlayerAction += HandlePlayerAction;
    }

    public event Action<T>? OnMissionScoreUpdated;

    /// <summary>Once, with the action that brings the mission to its goal.</summary>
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

    /// <summary>Whether the mission may count now.</summary>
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
            // The other missions count all the same.
            host.Report($"Counting {mission.GetUniqueId()}", failure);
        }
    }
}
