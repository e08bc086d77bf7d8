namespace Kestrane.Tolvik;

/// <summary>What an event's record begins with: the player as the server knows them in this event.</summary>
public sealed class LiveopsConfig
{
    public int playerLevel;
    public int? userGaeScore, score;
    public PartnershipScoreEventState? partnershipScoreEventState;
    public SeasonPassProgress? seasonPassUserProgress;
    public int? albumsCompletionCount;
    public MissionsProgress? dailyMissionUserProgress;
    public int? virtualCurrency;
    public bool? isComplete, isConsecutive;
    public int? chainIndex, chainTotal;

    /// <summary>Free-form, see <see cref="ReadCustomData{T}"/>.</summary>
    public object? custom_data;
    public int status;
    public DateTime? serverTime;

    /// <summary>What only this event knows of the player. It may have come as a text that holds it.</summary>
    public T? ReadCustomData<T>() => Json.Read<T>(custom_data as string ?? (custom_data == null ? null : Json.Write(custom_data)));
}
