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

            // Cancelled, nothing happens and there is another choice.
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

    /// <summary>Only Apple's word ends a stored sign-in, not a bad connection.</summary>
    [Theory]
    [InlineData(AppleCredentialState.Authorized, true)]
    [InlineData(null, true)]
    [InlineData(AppleCredentialState.Revoked, false)]
    public void BeRememberedUntilAppleSaysOtherwise(AppleCredentialState? state, bool isRemembered)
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

    /// <summary>Asking a third time for what the server has just refused twice would never end.</summary>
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
