namespace Kestrane.Tolvik;

/// <summary>The first part of an event's record: the player's state in this event.</summary>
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

    /// <summary>Data in the event's own format, see <see cref="ReadCustomData{T}"/>.</summary>
    public object? custom_data;
    public int status;
    public DateTime? serverTime;

    /// <summary>Reads the data in the event's own format. It can arrive as an object, or as JSON in a string.</summary>
    public T? ReadCustomData<T>() => Json.Read<T>(custom_data as string ?? (custom_data == null ? null : Json.Write(custom_data)));
}
