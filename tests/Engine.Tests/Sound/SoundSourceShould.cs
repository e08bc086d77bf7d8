namespace Kestrane.Engine.Tests;

public class SoundSourceShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(SoundSourceShould).Assembly);
    private readonly Speaker speaker = new();
    private readonly Transform view;

    public SoundSourceShould()
    {
        view = game.Host.Scenes.Active.Add<Transform>();
        game.Host.Mixer.Open(speaker);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void NeverPlayTheSamePitchTwiceInARow()
    {
        SoundSource coin = Load("coin");
        for (int i = 0; i < 20; i++)
            coin.Play();

        game.RunFrame();
        float[] pitches = [.. speaker.Started.Select(each => each.Pitch)];
        Assert.Equal(20, pitches.Length);
        Assert.All(pitches, pitch => Assert.InRange(pitch, 0.97f, 1.03f));
        Assert.All(pitches.Zip(pitches.Skip(1)), pair => Assert.True(MathF.Abs(pair.First - pair.Second) > 0.005f));
    }

    [Fact]
    public void RiseNoteByNote()
    {
        SoundSource count = Load("slotSpin");
        int[] semitones = [.. Enumerable.Range(-1, 7).Select(note =>
        {
            count.Note = note;
            count.Play();
            return (int)MathF.Round(12f * MathF.Log2(speaker.Started[^1].Pitch));
        })];

        Assert.Equal([-3, 0, 2, 4, 7, 9, 12], semitones);
    }

    [Fact]
    public void RiseToTheOctaveAndGoOnBelowIt()
    {
        SoundSource coin = Load("slotSpin");
        foreach (int notes in (int[])[1, 6, 9, 11, 30])
        {
            float[] pitches = [.. Enumerable.Range(SoundSource.FirstNoteOf(notes), notes).Select(note =>
            {
                coin.Note = note;
                coin.Play();
                return speaker.Started[^1].Pitch;
            })];

            Assert.All(pitches, pitch => Assert.InRange(pitch, 0.5f, 2f));
            Assert.All(pitches.Zip(pitches.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
            Assert.True(notes > 11 || pitches.SequenceEqual(pitches.Order()), $"Each of {notes} notes should be higher than the last one.");
        }
    }

    [Fact]
    public void KeepTheNoteThatItHasBegunWith()
    {
        SoundSource coin = Load("coin");
        coin.Play();
        float pitch = speaker.Started[^1].Pitch;
        coin.Note++;
        game.RunFrame();

        Assert.Equal(pitch, speaker.Started[^1].Pitch);
    }

    [Fact]
    public void BePlayedOnceWhenManyPlayTheSameAtOnce()
    {
        SoundSource card = Load("cardTurn"), other = Load("cardTurn"), higher = Load("cardTurn");
        higher.Note = 2;
        foreach (SoundSource each in (SoundSource[])[card, card, other, higher])
            each.Play();

        game.RunFrame();
        Assert.Equal(2, speaker.Started.Count(each => !each.IsDisposed));

        other.Play();
        Assert.Equal(3, speaker.Started.Count(each => !each.IsDisposed));
    }

    [Fact]
    public void FollowTheMixerAndItsOwnPitchWhileItLoops()
    {
        SoundSource grow = Load("grow");
        grow.Loops = true;
        grow.Play();
        Playback playback = speaker.Started[^1];

        grow.Pitch = 1.5f;
        game.Host.Mixer.SetDecibels("FX", -6f);
        game.RunFrame();
        Assert.Equal((0.5f, 1.5f), (MathF.Round(playback.Volume, 1), playback.Pitch));

        game.SetAway(true);
        Assert.Equal(0f, playback.Volume);

        game.SetAway(false);
        Assert.Equal(0.5f, playback.Volume, 0.01f);

        game.Host.Mixer.SetDecibels("FX", -80f);
        game.RunFrame();
        Assert.Equal(0f, playback.Volume);
    }

    [Fact]
    public void EndALoopButNotAShortSoundWhenItsObjectIsHidden()
    {
        SoundSource loop = Load("grow"), tap = Load("tap");
        loop.Loops = true;
        loop.Play();
        tap.Play();
        view.Hide();
        game.Run(0.2f);

        Assert.Equal([true, false], speaker.Started.Select(each => each.IsDisposed));
    }

    [Fact]
    public void GoOnWithItsLoopsAloneWhenTheDeviceWasLost()
    {
        SoundSource loop = Load("grow"), tap = Load("tap");
        loop.Loops = true;
        loop.Play();
        tap.Play();

        speaker.IsLost = true;
        speaker.Started.ForEach(static each => each.HasEnded = true);
        game.Run(2f);
        speaker.IsLost = false;
        game.RunFrame();

        Assert.Equal([true, true, false], speaker.Started.Select(each => each.IsDisposed));
        loop.Stop();
        game.Run(0.2f);
        Assert.True(speaker.Started[^1].IsDisposed);
    }

    /// <summary>Loads the sound's recipe, and waits until the sound is synthesized.</summary>
    private SoundSource Load(string name)
    {
        SoundSource source = view.Sound(name);
        game.RunUntilIdle();
        return source;
    }

    private sealed class Speaker : ISpeaker
    {
        public List<Playback> Started { get; } = [];
        public bool IsLost { get; set; }

        public IPlayback? Start(Sound sound, float volume, float pitch, bool loops)
        {
            if (IsLost)
                return null;

            Started.Add(new Playback { Volume = volume, Pitch = pitch });
            return Started[^1];
        }

        public void Dispose() { }
    }

    private sealed class Playback : IPlayback
    {
        public float Volume { get; set; }
        public float Pitch { get; set; }
        public bool IsDisposed { get; private set; }
        public bool HasEnded { get; set; }

        public void Change(float volume, float pitch) => (Volume, Pitch) = (volume, pitch);
        public void Dispose() => IsDisposed = true;
    }
}
