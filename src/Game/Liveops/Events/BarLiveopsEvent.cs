namespace Kestrane.Tolvik;

/// <summary>A run of a timed event whose points lead to prizes.</summary>
/// <typeparam name="T">The record itself.</typeparam>
public abstract class BarLiveopsEvent<T> : LiveopsEvent<T> where T : BarLiveopsEvent<T>, new()
{
    /// <summary>The points, and what they lead to.</summary>
    public MissionHandler GaeBase { get; private set; } = null!;

    public override Dictionary<string, object?> ConvertToDictionary()
    {
        Dictionary<string, object?> view = base.ConvertToDictionary();
        foreach ((string key, object? value) in GaeBase.ConvertToDictionary())
            view.TryAdd(key, value);
        return view;
    }

    /// <summary>Takes over the event's bar with the player's points on it.</summary>
    /// <exception cref="System.Text.Json.JsonException">The configuration has no bar.</exception>
    protected async Task TakeBar(GaeBaseServerData? bar, LiveopsConfig state)
    {
        GaeBase = new MissionHandler(
            bar ?? throw new System.Text.Json.JsonException($"The bar of {LiveopsId} is missing"), state.userGaeScore ?? 0);
        await GaeBase.InitMissionBase();
        GaeBase.StayFull();
    }
}
