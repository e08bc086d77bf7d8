using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

public sealed class GameOptionsShould
{
    [Theory]
    [InlineData("http://127.0.0.1:7350", true)]
    [InlineData("https://play.example/", true)]
    [InlineData("http://play.example/island", false)]
    [InlineData("http://play.example/?island=1", false)]
    [InlineData("ftp://play.example", false)]
    [InlineData("play.example:7350", false)]
    public void TakeOnlyAServersOwnAddress(string address, bool isTaken)
    {
        if (isTaken)
            Assert.Equal(new Uri(address), GameOptions.Read(["--server", address]).Server);
        else
            Assert.Contains(address, Assert.Throws<FormatException>(() => GameOptions.Read(["--server", address])).Message, StringComparison.Ordinal);
    }
}
