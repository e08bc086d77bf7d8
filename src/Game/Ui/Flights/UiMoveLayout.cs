namespace Kestrane.Ombrix;

/// <summary>
/// The flight of a reward: its pictures spring from where it was won and fly to its counter, over everything else.
/// </summary>
internal sealed class UiMoveLayout(string picture) : CanvasLayout<UiMove>
{
    private const int OVER_ALL = 50;

    protected override void Build(Rect root, UiMove mover)
    {
        root.Order = OVER_ALL;
        mover.id = picture;
        mover.spread = 140f;
        mover.easeType = Curve.InQuad;
        mover.poolManage = root.With<PoolableManager>();
        mover.poolManage.poolAbles[picture] = new FlyingPictureLayout(picture);

        SoundSource sound = root.Sound("coin");
        mover.OnStartMoving.Add(() => sound.Note = SoundSource.FirstNoteOf((int)mover.amountVfxDup));
        mover.OnOneFinish.Add(() =>
        {
            sound.Play();
            sound.Note++;
        });
    }
}
