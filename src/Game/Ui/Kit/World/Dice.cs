namespace Kestrane.Ombrix;

/// <summary>Two dice that are thrown on the ground and show given numbers.</summary>
internal sealed class Dice : Component
{
    private const float PICK_SECONDS = 0.12f;
    private const float THROW_SECONDS = 1.2f;
    private const float JUMP_SECONDS = 0.4f;
    private const float JUMP = 0.7f;

    private readonly Die[] dice = new Die[2];
    private Tween? motion;

    public readonly SceneEvent OnTouch = new();

    public override void Created()
    {
        base.Created();

        // The dice fly side by side, so that they never collide.
        dice[0] = new Die(this.Mesh(DieForm.Mesh), new Vector3(-0.95f, 0f, -0.5f), yaw: -8f);
        dice[1] = new Die(this.Mesh(DieForm.Mesh), new Vector3(0.95f, 0f, 0.35f), yaw: -27f);
        foreach (Die die in dice)
        {
            AddCovers(die.View);
            die.View.Hide();
        }
        OnTouch.Add(this.Sound("die").Play);
    }

    /// <summary>Shows the dice without a throw.</summary>
    public void Lay(int first, int second)
    {
        Aim(first, second);
        Pose(1f);
    }

    /// <summary>Completes when the dice have disappeared, or at once if there are none.</summary>
    public async Task PickUp()
    {
        motion?.Stop();
        if (!dice[0].View.SceneObject.IsActive)
            return;

        await (motion = this.Animate(PICK_SECONDS, t => SetSize(1f - t), Curve.InQuad));
        foreach (Die die in dice)
            die.View.Hide();
    }

    /// <summary>Throws the dice from the lower right, where the button is. Doubles jump for joy.</summary>
    /// <param name="speed">A factor for the usual speed.</param>
    public async Task Throw(int first, int second, float speed = 1f)
    {
        await PickUp();
        Aim(first, second);
        await (motion = this.Animate(THROW_SECONDS / speed, Pose, Curve.Linear));
        if (first == second && this.Exists())
            motion = this.Animate(JUMP_SECONDS, Jump, Curve.Linear);
    }

    /// <summary>Adds places for the server's pictures over the pips.</summary>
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

    /// <summary>The second die follows a little later.</summary>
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
