using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public class OtherPlayerInfoShould
{
    [Fact]
    public void ReadAReplyAndItsOwnOutput()
    {
        var read = new OtherPlayerInfo(Json.Read<Dictionary<string, object?>>(
            """{"id":"u1","name":"Ada","avatar":null,"xp":"12","isOnline":true,"logoutTimeStamp":"2024-03-01T10:20:30Z"}""")!);

        foreach (OtherPlayerInfo ada in (OtherPlayerInfo[])[read, new(read.ToDictionary())])
        {
            Assert.Equal(("u1", "Ada", "", 12), (ada.Id, ada.Name, ada.AvatarStr, ada.XP));
            Assert.Equal((true, false), (ada.IsOnline, ada.IsAvailable));
            Assert.Equal(new DateTime(2024, 3, 1, 10, 20, 30, DateTimeKind.Utc), ada.LogoutTime);
        }
    }

    [Fact]
    public void RefuseATimeInAnotherFormat() =>
        Assert.Throws<FormatException>(() => new OtherPlayerInfo(new() { ["logoutTimeStamp"] = "2024-03-01 10:20:30" }));
}
