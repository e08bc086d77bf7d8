namespace Kestrane.Ombrix;

/// <summary>The raccoon on its stage, with a hat like those on the table, and a few friends who watch.</summary>
internal sealed class Theatre : Component
{
    private const float LIGHT_SECONDS = 0.35f;

    /// <summary>The friends turn towards the middle of the stage, by this many degrees for each metre.</summary>
    private const float TURN = -7f;

    private static readonly string[] friends = ["Fox", "Rabbit", "Bear"];

    [SceneData] internal StageView view = null!;
    [SceneData] internal Transform table = null!;
    [SceneData] internal MeshView backdrop = null!, house = null!, curtain = null!, tableCloth = null!;

    /// <summary>Where the friends stand, from left to right.</summary>
    [SceneData] internal float[] seats = [-0.55f, 0.85f, 2.3f];

    /// <summary>The light behind the raccoon, shown when the player wins.</summary>
    [SceneData] internal Rect light = null!;

    private readonly List<Figure> audience = [];

    public Figure Raccoon { get; private set; } = null!;
    public TheatreLook Look { get; private set; } = null!;

    /// <summary>Colours the theatre. Call this before the raccoon appears, because its clothes have the same colour.</summary>
    public void Dress(TheatreLook look)
    {
        if (look == Look)
            return;

        Look = look;
        backdrop.Mesh = TheatreForms.Backdrop(look.Cloth);
        house.Mesh = TheatreForms.House(look.Cloth);
        curtain.Mesh = look.Curtain;
        tableCloth.Mesh = TheatreForms.Table(look.Cloth);
    }

    public async Task Open()
    {
        Raccoon = await this.Invite("Raccoon", new Vector3(0f, 1.4f, 2.1f), new Vector3(0f, 180f, 0f), 2f);
        Raccoon.hat.Hide();
        Raccoon.head.Mesh(Look.Hat).Standing(0f, 0.45f, -0.02f).SetScale(0.5f);
        Raccoon.body.Mesh(Look.Bow).Standing(0f, 0.6f, 0.2f, yaw: 180f);

        foreach ((string animal, float place) in friends.Zip(seats))
            audience.Add(await this.Invite(animal, new Vector3(place, 0f, -2.2f), new Vector3(0f, TURN * place, 0f), 0.95f));
    }

    /// <summary>Lets raccoon and audience look forward to the guess.</summary>
    public void Wonder()
    {
        light.Hide();
        Raccoon.Nod();
        audience[^1].Nod();
        audience[^2].Nod();
    }

    public void HoldBreath()
    {
        Raccoon.Wait();
        audience.ForEach(friend => friend.Wait());
    }

    /// <summary>Lets the raccoon shrug after a wrong guess.</summary>
    public void Regret()
    {
        Raccoon.Shrug();
        audience.ForEach(friend => friend.StandStill());
    }

    public void Cheer()
    {
        light.Show();
        light.Animate(LIGHT_SECONDS, t => light.SetScale(0.01f * t), Curve.OutBack);
        Raccoon.Cheer();
        audience.ForEach(friend => friend.Cheer());
    }
}
