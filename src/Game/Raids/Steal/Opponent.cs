/*
 * Lays the figure asleep in the hammock and keeps it breathing with the looping Sleep track.
 * TurnOver and WakeUp steer that loop through shared fields: unrest, from 0 to 1, blends a calm
 * swing into a wild one, and isAwake stops the breathing and snoring. The parent object is what
 * swings, so it must exist before Created runs.
 */
namespace Kestrane.Ombrix;

/// <summary>The opponent of a steal, who lies in a hammock, facing the player, and snores until the alarm.</summary>
internal sealed class Opponent : Component
{
    private const float BREATH_SECONDS = 3.2f, TURN_SECONDS = 0.7f, JUMP_SECONDS = 0.35f;

    /// <summary>The angles in degrees by which the hammock swings.</summary>
    private const float SWING = 1.6f, MOST_SWING = 11f;

    private static readonly Vector3 bed = new(-0.78f, -0.3f, 0.05f), feet = new(0f, -0.5f, 0f);
    /// <summary>
    /// A product applies its right factor first: lying tilts the figure by 78 degrees, then turns
    /// it round.
    /// </summary>
    private static readonly Quaternion standing = About(Vector3.UnitY, 180f), lying = standing * About(Vector3.UnitZ, 78f);

    private Figure figure = null!;
    private Image snoring = null!;
    private float yaw, unrest;
    private bool isAwake;

    public override void Created()
    {
        base.Created();
        figure = SceneObject.Get<Figure>()!;
        figure.IsEnabled = false;
        (Transform.LocalPosition, Transform.LocalRotation) = (bed, lying);
        figure.eyes.LocalScale = new Vector3(1.1f, 0.1f, 1f);
        figure.head.LocalAngles = new Vector3(0f, 0f, 10f);
        figure.rightArm.LocalAngles = new Vector3(-80f, 0f, 30f);
        figure.leftArm.LocalAngles = new Vector3(-60f, 0f, -10f);
        figure.leftLeg.LocalAngles = new Vector3(-30f, 0f, 0f);

        // The picture hangs from the parent, so it swings with the hammock but doesn't roll when
        // the sleeper turns over.
        snoring = Transform.Parent!.Canvas(110f, 110f, facesCamera: true).Standing(0.75f, 0.95f, -0.2f).Image("sleep").Fill();
        this.With<Animator>().State("Sleep", BREATH_SECONDS).Loop().Track(Sleep);
    }

    public override void Started()
    {
        base.Started();
        Host.Assets.Load<GameEvent>(OpponentCreated.NAME).Result?.Raise(figure.head);
    }

    public void TurnOver()
    {
        float from = yaw, to = yaw > 0f ? 0f : 180f;
        this.Animate(TURN_SECONDS, t =>
        {
            yaw = float.Lerp(from, to, t);
            // The yaw is the right factor, so the figure rolls about its own length, whichever way
            // it lies.
            Transform.LocalRotation = lying * About(Vector3.UnitY, yaw);
            Transform.LocalPosition = bed + new Vector3(0f, 0.16f * MathF.Sin(t * MathF.PI), 0f);
        });
        // Unrest outlasts the turn and fades quickly at first: halfway through these 2.1 seconds
        // it is down to 0.25.
        this.Animate(3f * TURN_SECONDS, t => unrest = 1f - t, Curve.OutQuad);
    }

    public async Task WakeUp()
    {
        isAwake = true;
        snoring.Hide();
        figure.IsEnabled = true;
        figure.Stagger();
        // The jump starts from the current rotation, as the sleeper may lie on either side.
        Quaternion rotation = Transform.LocalRotation;
        unrest = 1f;
        await this.Animate(JUMP_SECONDS, t =>
        {
            Transform.LocalRotation = Quaternion.Slerp(rotation, standing, t);
            Transform.LocalPosition = Vector3.Lerp(bed, feet, t) + new Vector3(0f, 0.9f * MathF.Sin(t * MathF.PI), 0f);
        }, Curve.OutQuad);
    }

    private static Quaternion About(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));

    private void Sleep(float time)
    {
        float breath = MathF.Sin(time * MathF.Tau);
        // At unrest 0 the hammock swings by 1.6 degrees once per breath, at 1 by 11 degrees four
        // times per breath.
        float swing = float.Lerp(SWING * breath, MOST_SWING * MathF.Sin(time * 4f * MathF.Tau), unrest);
        Transform.Parent!.LocalAngles = new Vector3(swing, 0f, 0f);
        if (isAwake)
            return;

        figure.body.LocalScale = new Vector3(1f + 0.03f * breath, 1f, 1f + 0.03f * breath);
        figure.mouth.LocalScale = new Vector3(0.35f + 0.3f * breath);

        // The snoring stops while the opponent turns over.
        snoring.SetScale(0.8f + 0.25f * time);
        // Opacity is 0 at both ends of the loop, which hides the jump in scale from 1.05 back to
        // 0.8. It is full from a quarter to three quarters of the breath.
        snoring.Color = new Color(Color.White, MathF.Min(1f, 4f * MathF.Min(time, 1f - time)) * (1f - unrest));
    }
}
