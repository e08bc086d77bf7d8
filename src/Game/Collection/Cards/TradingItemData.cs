namespace Kestrane.Tolvik;

/// <summary>An open trade with one friend.</summary>
public sealed class TradingItemData
{
    /// <summary>The friend's player id.</summary>
    public string id = "";
    public int remaining_days;

    public TradingItemData()
    {
    }

    public TradingItemData(string id, OtherPlayerInfo otherPlayerInfo, int remainingDays) =>
        (this.id, OtherPlayerInfo, remaining_days) = (id, otherPlayerInfo, remainingDays);

    /// <summary>Null when the two players are no longer friends.</summary>
    public OtherPlayerInfo? OtherPlayerInfo { get; private set; }

    public void InitializeOtherPlayerInfo(Dictionary<string, OtherPlayerInfo> friends) =>
        OtherPlayerInfo = friends.GetValueOrDefault(id) ?? OtherPlayerInfo;
}
