namespace Kestrane.Tarnhold;

/// <summary>What is heard all the time, and whether the player wants to hear that, or anything.</summary>
public sealed class SoundManager : Component
{
    public const string MUSIC = "Music";
    public const string FX = "FX";

    private const float SOUND_OFF = -80f;
    private const float SOUND_ON_MUSIC = -6f;
    private const float SOUND_ON_FX = 0f;

    /// <summary>Loops, from the first screen on.</summary>
    [SceneData] internal SoundSource music = null!, sea = null!;

    public override void Created()
    {
        base.Created();
        SetOn(FX, Host.Preferences.GetInt(FX, 1) == 1);
        SetOn(MUSIC, Host.Preferences.GetInt(MUSIC, 1) == 1);
    }

    public override void Started()
    {
        base.Started();
        music.Play();
        sea.Play();
    }

    /// <summary>For <see cref="MUSIC"/> or <see cref="FX"/>. The switch that the player has pressed remembers it.</summary>
    public void SetOn(string group, bool isOn) =>
        Host.Mixer.SetDecibels(group, !isOn ? SOUND_OFF : group == MUSIC ? SOUND_ON_MUSIC : SOUND_ON_FX);
}
