using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Account;

public sealed class AgeRangeShould : Devices
{
    private const int BROKEN = 99;

    [Theory]
    [InlineData(AgeSignalsUserStatusConstants.Verified, null, true)]
    [InlineData(null, null, true)]
    [InlineData(AgeSignalsUserStatusConstants.SupervisedApprovalPending, null, false)]
    [InlineData(AgeSignalsUserStatusConstants.Unknown, null, false)]
    [InlineData(AgeSignalsUserStatusConstants.Declared, 18, true)]
    [InlineData(AgeSignalsUserStatusConstants.Declared, 17, false)]
    [InlineData(AgeSignalsUserStatusConstants.Declared, null, false)]
    [InlineData(BROKEN, AgeSignalsErrorCodeConstants.NetworkError, true)]
    public void KeepPlayersOutWhoAreTooYoungByTheirDevice(int? userStatus, int? ageLower, bool isLetIn)
    {
        var signals = new ScriptedSignals(userStatus, ageLower);
        using Installation game = Open(platform: new PlatformServices { AgeSignals = signals });

        Task gate = Check(game);
        game.Run(1f);
        Assert.Equal(isLetIn, gate.IsCompletedSuccessfully);
        if (isLetIn)
            return;

        game.Click(game.Find<AgeGateFailedPopup>().confirmButton!);
        game.Run(1f);
        Assert.False(gate.IsCompleted);
    }

    /// <summary>A settled answer holds for a week; after a failure that may pass, the device is asked again at once.</summary>
    [Theory]
    [InlineData(AgeSignalsUserStatusConstants.Verified, null, 1)]
    [InlineData(BROKEN, AgeSignalsErrorCodeConstants.ApiNotAvailable, 1)]
    [InlineData(BROKEN, AgeSignalsErrorCodeConstants.NetworkError, 2)]
    public void AskTheDeviceAgainOnlyWhenItMayHelp(int userStatus, int? detail, int expected)
    {
        var signals = new ScriptedSignals(userStatus, detail);
        using Installation game = Open(platform: new PlatformServices { AgeSignals = signals });
        game.Do(() => Check(game));
        game.Do(() => Check(game));
        Assert.Equal(expected, signals.Questions);
    }

    private static Task Check(Installation game) =>
        new PlatformAgeGateManager(game.Login.popups, new AgeRangeConfiguration(), game.Platform, game.Client.Address, game.Host)
            .CheckForPlatformAgeGate();

    /// <param name="detail">The lowest age of the range, or the error's code.</param>
    private sealed class ScriptedSignals(int? userStatus, int? detail) : IAgeSignals
    {
        public int Questions { get; private set; }

        public Task<AgeSignalsResult> CheckAgeSignals()
        {
            Questions++;
            return userStatus == BROKEN
                ? Task.FromException<AgeSignalsResult>(new AgeSignalsException("broken", detail!.Value))
                : Task.FromResult(new AgeSignalsResult(userStatus, detail));
        }
    }
}
