using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>Another player: a friend, a suggested friend, or a player to raid.</summary>
public sealed class OtherPlayerInfo
{
    public OtherPlayerInfo()
    {
    }

    /// <summary>Reads the player from the backend's reply, or from the result of <see cref="ToDictionary"/>.</summary>
    public OtherPlayerInfo(Dictionary<string, object?> data) => ExtractDataDictionary(data);

    public string? Id { get; set; }
    public string? Name { get; set; }

    /// <summary>Null until it is loaded from <see cref="AvatarStr"/>.</summary>
    public Picture? Avatar { get; set; }
    public Picture? DefaultAvatar { get; set; }
    public int XP { get; set; }

    /// <summary>Whether the player can be raided or invited now.</summary>
    public bool IsAvailable { get; set; }
    public bool IsOnline { get; set; }

    /// <summary>Whether a raid on the player can be planned. Only known of friends.</summary>
    public bool CanBeRaided { get; set; }
    public DateTime LogoutTime { get; set; }

    /// <summary>The game has made this player up; there is no account.</summary>
    public bool IsMadeUp { get; set; }

    /// <summary>Address or asset name of the picture.</summary>
    public string AvatarStr { get; set; } = "";

    /// <summary>The id of the player's character; empty for the first one.</summary>
    public string Character { get; set; } = "";

    /// <summary>Updates this player from a newer reply.</summary>
    /// <param name="defaultAvatar">Shown until the player's own picture is loaded.</param>
    public void InitOtherPlayerInfo(Dictionary<string, object?> data, Picture? defaultAvatar)
    {
        ExtractDataDictionary(data);
        DefaultAvatar = defaultAvatar;
    }

    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["id"] = Id,
        ["name"] = Name,
        ["avatar"] = AvatarStr,
        ["character"] = Character,
        ["xp"] = XP,
        ["isAvailable"] = IsAvailable,
        ["avatar_default"] = DefaultAvatar,
        ["isOnline"] = IsOnline,
        ["canBeRaided"] = CanBeRaided,
        ["logoutTimeStamp"] = LogoutTime,
        ["isMadeUp"] = IsMadeUp
    };

    private void ExtractDataDictionary(Dictionary<string, object?> data)
    {
        Id = data.GetValueOrDefault("id") as string;
        AvatarStr = (string?)data.GetValueOrDefault("avatar") ?? "";
        Character = (string?)data.GetValueOrDefault("character") ?? "";
        Name = data.GetValueOrDefault("name") as string;
        XP = Convert.ToInt32(data.GetValueOrDefault("xp"), CultureInfo.InvariantCulture);
        IsAvailable = (bool?)data.GetValueOrDefault("isAvailable") ?? false;
        IsOnline = (bool?)data.GetValueOrDefault("isOnline") ?? false;
        CanBeRaided = (bool?)data.GetValueOrDefault("canBeRaided") ?? false;
        IsMadeUp = (bool?)data.GetValueOrDefault("isMadeUp") ?? false;
        DefaultAvatar = (Picture?)data.GetValueOrDefault("avatar_default");

        LogoutTime = data.GetValueOrDefault("logoutTimeStamp") switch
        {
            null => default,
            DateTime time => time.ToUniversalTime(),
            var text => Dates.ReadServerDate(text.ToString()!)
        };
    }
}
