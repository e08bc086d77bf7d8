using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Lets the player feel the game, where the device can and as long as they like it.</summary>
public sealed class GameVibration
{
    public const string VIBRATION_PREF_KEY = "Vibration";

    private readonly IHaptics haptics;
    private readonly GameHost host;

    /// <summary>A device that has failed once would fail each time.</summary>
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

    /// <summary>The switch that the player has pressed remembers it.</summary>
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

    /// <summary>A light touch for each piece of a bridge, and a stronger one when it lies.</summary>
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
