namespace Kestrane.Tolvik;

/// <summary>What both sides of a duel race for.</summary>
public sealed class DuelTaskMission : MissionDto
{
    public int order { get; set; }
}

/// <summary>The possible tasks of the duel that leads to the win of that number.</summary>
public sealed class DuelStep
{
    public string id { get; set; } = "";
    public int order { get; set; }
    public List<DuelTaskMission> task_pool { get; set; } = [];
}
