namespace Kestrane.Ombrix;

/// <summary>The animations for new and full sets, which tiles and banners share.</summary>
internal static class SetMotions
{
    private const float LEAP_SECONDS = 0.5f;

    public static void Moves(this SetOfCollection set, Rect face, string fullRim, string plainRim)
    {
        SoundSource full = set.Sound("fanfare"), begun = set.Sound("note");
        set.SetCompleted.Add(() => Frame(isFull: true));
        set.ResetSetState.Add(() => Frame(isFull: false));
        set.OnSetUnlock.Add(() =>
        {
            Frame(isFull: false);
            begun.Play();
            face.Beat();
        });
        set.OnSetComplete.Add(() =>
        {
            Frame(isFull: true);
            full.Play();
            set.tick.PopIn();
            set.rim.Gleam();
            face.Burst(Bursts.Confetti);
            face.Animate(LEAP_SECONDS, t => face.SetScale(1f + 0.14f * MathF.Sin(t * MathF.PI)), Curve.Linear);
        });

        void Frame(bool isFull)
        {
            set.rim.Picture = set.Host.Assets.GetPicture(isFull ? fullRim : plainRim);
            set.tick.SceneObject.SetActive(isFull);
        }
    }
}
