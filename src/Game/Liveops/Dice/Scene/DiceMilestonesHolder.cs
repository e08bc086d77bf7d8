using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The board's milestones in a row, always including the last one, followed by the grand prize if there is one.</summary>
public sealed class DiceMilestonesHolder : Component
{
    private const string MORE = "...";

    [SceneData] internal List<DiceMilestoneView> milestones = [];
    [SceneData] internal PrizePanel grandPrizeView = null!;
    [SceneData] internal Image grandPlate = null!;

    private int activeMissionIndex, totalMissionsCount;

    public Task Render(int currentMission, int missions, IReadOnlyDictionary<string, object?> grandPrize)
    {
        (activeMissionIndex, totalMissionsCount) = (currentMission, missions);
        Arrange();
        grandPlate.SceneObject.SetActive(grandPrize.Count > 0);
        return grandPrizeView.Render(grandPrize);
    }

    public void UpdateMission(int currentMission)
    {
        if (currentMission == activeMissionIndex)
            return;

        activeMissionIndex = currentMission;
        Arrange();
    }

    internal static IEnumerable<(string Title, DiceMilestoneState State)> Describe(int plates, int missions, int active)
    {
        bool isAtEnd = active > Math.Max(0, missions - plates);
        int start = isAtEnd ? Math.Max(0, missions - plates) : Math.Max(0, active - 1);
        for (int i = 0; i < plates; i++)
        {
            int number = plates == 1 ? active + 1
                : i == plates - 1 ? missions
                : !isAtEnd && i == plates - 2 && missions > plates ? 0
                : start + i + 1;
            yield return number == 0
                ? (MORE, DiceMilestoneState.Idle)
                : (number.ToString(CultureInfo.InvariantCulture),
                    number <= active ? DiceMilestoneState.Completed : number == active + 1 ? DiceMilestoneState.Active : DiceMilestoneState.Idle);
        }
    }

    private void Arrange()
    {
        if (totalMissionsCount < 1)
            return;

        int shown = Math.Min(milestones.Count, totalMissionsCount);
        milestones.ShowFirst(shown);
        foreach ((DiceMilestoneView view, (string title, DiceMilestoneState state)) in
            milestones.Zip(Describe(shown, totalMissionsCount, activeMissionIndex)))
            view.UpdateState(title, state);
    }
}
