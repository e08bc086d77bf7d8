namespace Kestrane.Tarnhold;

/// <summary>Plays music and sea in the background, and applies the player's sound settings.</summary>
public sealed class SoundManager : Component
{
    public const string MUSIC = "Music";
    public const string FX = "FX";

    internal const string VOLUME = "Volume";
    private const int FULL = 100;
    private const float SOUND_OFF = -80f;
    private const float SOUND_ON_MUSIC = -6f;
    private const float SOUND_ON_FX = 0f;

    /// <summary>The background sounds, which loop from the first screen on.</summary>
    [SceneData] internal SoundSource music = null!, sea = null!;

    /// <summary>The total volume from 0 to 1. It is saved.</summary>
    public float Volume
    {
        get => Host.Preferences.GetInt(VOLUME, FULL) / (float)FULL;
        set
        {
            Host.Preferences.SetInt(VOLUME, (int)MathF.Round(value * FULL));
            SetLoudness();
        }
    }

    public override void Created()
    {
        base.Created();
        SetLoudness();
    }

    public override void Started()
    {
        base.Started();
        music.Play();
        sea.Play();
    }

    /// <summary>Switches <see cref="MUSIC"/> or <see cref="FX"/>. The settings' switch saves the choice.</summary>
    public void SetOn(string group, bool isOn) => Host.Mixer.SetDecibels(
        group, !isOn || Volume == 0f ? SOUND_OFF : (group == MUSIC ? SOUND_ON_MUSIC : SOUND_ON_FX) + 20f * MathF.Log10(Volume));

    private void SetLoudness()
    {
        foreach (string group in (string[])[FX, MUSIC])
            SetOn(group, Host.Preferences.GetInt(group, 1) == 1);
    }
}
