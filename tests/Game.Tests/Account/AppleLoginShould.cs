using System.Net;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Account;

public sealed class AppleLoginShould : Devices
{
    private readonly ScriptedApple apple = new();

    [Fact]
    public void GiveThePresentIslandToANewAppleUserAndFindItAgain()
    {
        string id;
        using (Installation first = OpenWithApple("first"))
        {
            first.Start();
            first.AcceptPolicy();
            id = first.Player.GetPlayFabId();

            // After a cancelled sign-in, nothing has changed and the player can choose again.
            first.Click(first.Login.login.AppleButton);
            first.Run(1f);
            Assert.False(first.LoggingIn.IsCompleted);
            Assert.Equal("", first.Player.GetAppleID());

            apple.Next = "Ada";
            first.Click(first.Login.login.AppleButton);
            first.Do(() => first.LoggingIn);
            Assert.Equal(id, first.Player.GetPlayFabId());
        }

        using Installation other = OpenWithApple("other");
        other.Start();
        other.AcceptPolicy();
        Assert.NotEqual(id, other.Player.GetPlayFabId());
        other.Click(other.Login.login.AppleButton);
        other.Do(() => other.LoggingIn);
        Assert.Equal(id, other.Player.GetPlayFabId());
    }

    /// <summary>Only an answer from Apple ends a stored sign-in. A bad connection doesn't.</summary>
    [Theory]
    [InlineData(AppleCredentialState.Authorized, true)]
    [InlineData(null, true)]
    [InlineData(AppleCredentialState.Revoked, false)]
    public void BeRememberedUntilAppleRevokesIt(AppleCredentialState? state, bool isRemembered)
    {
        apple.Next = "Ada";
        using (Installation first = OpenWithApple("device"))
        {
            first.Start();
            first.AcceptPolicy();
            first.Click(first.Login.login.AppleButton);
            first.Do(() => first.LoggingIn);
        }

        (apple.Next, apple.State) = (null, state);
        using Installation second = OpenWithApple("device");
        second.Start();
        Assert.Equal(isRemembered, second.Player.HasAppleId());
        Assert.Equal(isRemembered, apple.Read("idToken") != "");
        Assert.Equal(isRemembered ? 1 : 2, apple.SignIns);
    }

    /// <summary>The server refuses the second sign-in too. A third attempt would only begin an endless loop.</summary>
    [Fact]
    public void GiveUpWhenTheServerRefusesASecondSignIn()
    {
        var network = new FaultyNetwork
        {
            Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/apple", StringComparison.Ordinal)
                ? FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"The code has expired or has been revoked"}""")
                : null,
        };
        using Installation first = OpenWithApple("first", network);
        first.Start();
        first.AcceptPolicy();
        apple.Next = "Ada";
        first.Click(first.Login.login.AppleButton);
        first.Run(1f);
        Assert.Equal(2, apple.SignIns);
        Assert.False(first.LoggingIn.IsCompleted);
    }

    private Installation OpenWithApple(string device, FaultyNetwork? network = null) =>
        Open(device, new PlatformServices { AppleSignIn = apple, ProtectedStore = apple }, network == null ? null : network.Wrap);
}
