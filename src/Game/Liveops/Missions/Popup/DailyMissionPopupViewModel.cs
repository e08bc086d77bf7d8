namespace Kestrane.Ombrix;

/// <param name="MissionsData">The missions of the current stage.</param>
/// <param name="SecondsRemaining">Seconds until the next missions.</param>
/// <param name="GaeData">See <see cref="Tarnhold.GaeBarHandler.FillGaeDataForGaeBar"/>.</param>
/// <param name="AllStages">All stages of the day in their order. The last one is the end.</param>
public sealed record DailyMissionPopupViewModel(
    List<Dictionary<string, object?>> DynamicImages, List<MissionDataViewModel> MissionsData, int SecondsRemaining,
    Dictionary<string, object?> GaeData, int GaeScore, string CurrentEventStage, List<string> AllStages);
