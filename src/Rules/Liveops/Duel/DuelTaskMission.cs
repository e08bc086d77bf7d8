namespace Kestrane.Tolvik;

/// <summary>The task that both sides of a duel try to complete first.</summary>
public sealed class DuelTaskMission : MissionDto
{
    public int order { get; set; }
}

/// <summary>The possible tasks of one duel of the phase.</summary>
public sealed class DuelStep
{
    public string id { get; set; } = "";
    public int order { get; set; }
    public List<DuelTaskMission> task_pool { get; set; } = [];
}
