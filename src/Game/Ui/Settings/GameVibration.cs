using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Vibration for events in the game, if the device supports it and the player allows it.</summary>
public sealed class GameVibration
{
    public const string VIBRATION_PREF_KEY = "Vibration";

    private readonly IHaptics haptics;
    private readonly GameHost host;

    /// <summary>Set after an error, as the device would fail each time.</summary>
    private bool isDisabledForSession;

    public GameVibration(IHaptics haptics, GameHost host)
    {
        this.haptics = haptics;
        this.host = host;
        IsEnabled = host.Preferences.GetInt(VIBRATION_PREF_KEY, 1) == 1;
    }

    public event Action? OnStopped
    {
        add => haptics.OnStopped += value;
        remove => haptics.OnStopped -= value;
    }

    public bool IsSupported => haptics.IsSupported;

    /// <summary>The state isn't stored here, as the switch in the settings does that.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            bool isSwitchedOff = field && !value;
            field = value;
            if (isSwitchedOff)
                Stop();
        }
    }

    public bool CanVibrate() => !isDisabledForSession && IsSupported && IsEnabled;

    /// <summary>Vibrates lightly for each piece of a bridge, and more strongly when it lands.</summary>
    public void OnSceneLoaded(GamePlayManager board)
    {
        board.OnBridgePieceBuilt += () => Haptic(HapticType.LightImpact);
        board.OnBridgeDropped += () => Haptic(HapticType.MediumImpact);
    }

    public void Haptic(HapticType type) => Play($"{type}", device => device.Play(type));

    public void Play(string name, Action<IHaptics> play)
    {
        if (CanVibrate())
            Try(name, play);
    }

    public void Stop() => Try("stop", device => device.Stop());

    private void Try(string name, Action<IHaptics> act)
    {
        if (isDisabledForSession)
            return;

        try
        {
            act(haptics);
        }
        catch (Exception failure)
        {
            isDisabledForSession = true;
            host.Report($"Vibration ({name}) failed; vibration disabled for this session.", failure);
        }
    }
}
