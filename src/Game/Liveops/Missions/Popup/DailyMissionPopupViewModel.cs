namespace Kestrane.Ombrix;

/// <summary>The day as the popup shows it.</summary>
/// <param name="MissionsData">Those of the present stage.</param>
/// <param name="SecondsRemaining">Until the next missions.</param>
/// <param name="GaeData">See <see cref="Tarnhold.GaeBarHandler.FillGaeDataForGaeBar"/>.</param>
/// <param name="AllStages">That the day has, in their order. The last one is its end.</param>
public sealed record DailyMissionPopupViewModel(
    List<Dictionary<string, object?>> DynamicImages, List<MissionDataViewModel> MissionsData, int SecondsRemaining,
    Dictionary<string, object?> GaeData, int GaeScore, string CurrentEventStage, List<string> AllStages);
