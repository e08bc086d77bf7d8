using Kestrane.Engine;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Ui;

public sealed class GamepadHapticsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(GameVibration).Assembly);
    private readonly List<(float Heavy, float Light)> motors = [];
    private readonly GamepadHaptics haptics;

    public GamepadHapticsShould()
    {
        game.PlugInGamepad((heavy, light) => motors.Add((heavy, light)));
        haptics = new GamepadHaptics(game.Host);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void EndEachTouchByItself()
    {
        int ends = 0;
        haptics.OnStopped += () => ends++;
        foreach (HapticPreset preset in Enum.GetValues<HapticPreset>().Where(preset => preset != HapticPreset.None))
        {
            motors.Clear();
            haptics.Play(preset);
            Assert.NotEqual((0f, 0f), motors[0]);
            game.Run(1f);
            Assert.Equal((0f, 0f), motors[^1]);
        }

        Assert.Equal(9, ends);
    }

    [Fact]
    public void LoopUntilThePlayerSwitchesItOff()
    {
        var vibration = new GameVibration(haptics, game.Host);
        var beat = new HapticClip(new HapticPulse(1f, 0.25f, 0.1f), new HapticPulse(0f, 0f, 0.1f));
        vibration.Play("beat", device => device.Play(beat, HapticPreset.None, isLooping: true));
        game.Run(1.1f);
        Assert.InRange(motors.Count(motor => motor == (0.75f, 0.25f)), 5, 6);

        vibration.IsEnabled = false;
        motors.Clear();
        vibration.Haptic(HapticType.HeavyImpact);
        game.Run(1f);
        Assert.Empty(motors);
    }
}
