namespace Kestrane.Ombrix;

/// <summary>
/// The flight of a reward: its pictures spring from where it was won and fly to its counter, over everything else.
/// </summary>
internal sealed class UiMoveLayout(string picture, string sound = "coin") : CanvasLayout<ParticleMove>
{
    private const int OVER_ALL = 50;

    protected override void Build(Rect root, ParticleMove mover)
    {
        root.Order = OVER_ALL;
        mover.id = picture;
        mover.spread = 140f;
        mover.easeType = Curve.InQuad;
        mover.poolManage = root.With<PoolableManager>();
        mover.poolManage.poolAbles[picture] = new FlyingPictureLayout(picture);

        SoundSource arrival = root.Sound(sound);
        mover.OnStartMoving.Add(() => arrival.Note = SoundSource.FirstNoteOf((int)mover.amountVfxDup));
        mover.OnOneFinish.Add(() =>
        {
            arrival.Play();
            arrival.Note++;
        });
    }
}
