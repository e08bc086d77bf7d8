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
        IsSupported = haptics.IsSupported;
        IsEnabled = host.Preferences.GetInt(VIBRATION_PREF_KEY, 1) == 1;
    }

    public bool IsSupported { get; }

    /// <summary>The switch that the player has pressed remembers it.</summary>
    public bool IsEnabled { get; set; }

    public bool CanVibrate() => !isDisabledForSession && IsSupported && IsEnabled;

    /// <summary>A light touch for each piece of a bridge, and a stronger one when it lies.</summary>
    public void OnSceneLoaded(GamePlayManager board)
    {
        board.OnBridgePieceBuilt += () => Haptic(HapticType.LightImpact);
        board.OnBridgeDropped += () => Haptic(HapticType.MediumImpact);
    }

    public void Haptic(HapticType type)
    {
        if (!CanVibrate())
            return;

        try
        {
            haptics.Play(type);
        }
        catch (Exception failure)
        {
            isDisabledForSession = true;
            host.Report($"Vibration ({type}) failed; vibration disabled for this session.", failure);
        }
    }
}
