namespace Kestrane.Ombrix;

/// <summary>Two dice that fall on the ground around here, and show what they are told.</summary>
internal sealed class Dice : Component
{
    private const float PICK_SECONDS = 0.12f;
    private const float THROW_SECONDS = 1.2f;
    private const float JUMP_SECONDS = 0.4f;
    private const float JUMP = 0.7f;

    private readonly Die[] dice = new Die[2];
    private Tween? motion;

    /// <summary>One of them touches the ground.</summary>
    public readonly SceneEvent OnTouch = new();

    public override void Created()
    {
        base.Created();

        // Side by side in the air too: they never meet.
        dice[0] = new Die(this.Mesh(DieForm.Mesh), new Vector3(-0.95f, 0f, -0.5f), yaw: -8f);
        dice[1] = new Die(this.Mesh(DieForm.Mesh), new Vector3(0.95f, 0f, 0.35f), yaw: -27f);
        foreach (Die die in dice)
        {
            AddCovers(die.View);
            die.View.Hide();
        }
        OnTouch.Add(this.Sound("die").Play);
    }

    /// <summary>Puts them there without a throw.</summary>
    public void Lay(int first, int second)
    {
        Aim(first, second);
        Pose(1f);
    }

    /// <summary>Ends when they are gone; at once if they don't lie there.</summary>
    public async Task PickUp()
    {
        motion?.Stop();
        if (!dice[0].View.SceneObject.IsActive)
            return;

        await (motion = this.Animate(PICK_SECONDS, t => SetSize(1f - t), Curve.InQuad));
        foreach (Die die in dice)
            die.View.Hide();
    }

    /// <summary>They come from the lower right, where the button is. Two of a kind are glad about it.</summary>
    /// <param name="speed">1 as usual.</param>
    public async Task Throw(int first, int second, float speed = 1f)
    {
        await PickUp();
        Aim(first, second);
        await (motion = this.Animate(THROW_SECONDS / speed, Pose, Curve.Linear));
        if (first == second && this.Exists())
            motion = this.Animate(JUMP_SECONDS, Jump, Curve.Linear);
    }

    /// <summary>Over the pips of each side.</summary>
    private static void AddCovers(MeshView die)
    {
        for (int number = 1; number <= DieForm.SIDES; number++)
        {
            Quaternion turn = Quaternion.Conjugate(DieForm.Upwards(number));
            Cover side = die.Cover(DieForm.FLAT).PictureId($"die_{number}");
            side.Transform.LocalRotation = turn;
            side.Transform.LocalPosition = Vector3.Transform(new Vector3(0f, DieForm.SIZE / 2f + DieForm.PIP_HEIGHT, 0f), turn);
        }
    }

    private void Aim(int first, int second)
    {
        SetSize(1f);
        dice[0].Aim(first);
        dice[1].Aim(second);
    }

    private void SetSize(float size)
    {
        foreach (Die die in dice)
            die.View.SetScale(size);
    }

    /// <summary>The second one is a little later.</summary>
    private void Pose(float time)
    {
        const float LATER = 0.07f;
        bool touches = dice[0].Pose(MathF.Min(1f, time / (1f - LATER)));
        touches |= dice[1].Pose(MathF.Max(0f, (time - LATER) / (1f - LATER)));
        if (touches)
            OnTouch.Raise();
    }

    private void Jump(float time)
    {
        for (int i = 0; i < dice.Length; i++)
            dice[i].Jump(JUMP * MathF.Max(0f, MathF.Sin((time * 1.25f - i * 0.25f) * MathF.PI)));
    }
}
