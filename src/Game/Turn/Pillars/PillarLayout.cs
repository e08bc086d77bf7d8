namespace Kestrane.Ombrix;

/// <summary>A pillar with a reel at its front. The object's position is on the surface that the character walks on.</summary>
internal sealed class PillarLayout(string theme) : WorldLayout<PillarScript>
{
    public const float HEIGHT = 1.8f;

    /// <summary>Bridges begin just outside the pillar. Otherwise, a bridge without any length would lie on it.</summary>
    public const float BRIDGE_START = 0.75f;

    /// <summary>Half of the top's width, on which bridges hold.</summary>
    private const float HOLD = 0.7f;
    private const float TOP_THICKNESS = 0.5f;
    private const float ASIDE = 0.48f;

    /// <summary>How far below its place a pillar begins to rise out of the water.</summary>
    private const float DEPTH = 2.2f;
    private const float RISE_SECONDS = 0.7f;

    protected override void Build(Transform root, PillarScript pillar)
    {
        Transform form = root.Add<Transform>("Form");
        form.Mesh(Themes.Find(theme).Pillar);
        pillar.slot = form.Add(new SlotLayout());
        form.With<Animator>().State("Rise", RISE_SECONDS).Track(t => form.LocalPosition = new Vector3(0f, (t - 1f) * DEPTH, 0f), Curve.OutBack);
        pillar.OnActivate.Add(Splash.Drops(root, 14).Standing(0f, -HEIGHT, 0f).Play);

        Collider top = root.Add<Collider>("Top").Standing(0f, -TOP_THICKNESS / 2f, 0f);
        top.SceneObject.Layer = "pillar";
        top.SceneObject.Tag = "Pillar";
        top.Size = new Vector3(HOLD * 2f, TOP_THICKNESS, HOLD * 2f);

        pillar.entrance = root.Add<Collider>("Entrance").Standing(0f, 0.5f, 0f);
        pillar.entrance.IsTrigger = true;
        pillar.entrance.Size = new Vector3(HOLD, 1f, HOLD);
        Particles dust = root.Particles("dust", burst: 7).Standing(0f, 0.05f, 0f);
        (dust.Color, dust.Size, dust.Speed, dust.Spread, dust.Gravity) = (new Color(255, 255, 255, 150), 0.4f, 1.4f, 88f, -0.3f);
        pillar.OnPlayerEnter.Add(dust.Play);

        pillar.spawn = root.Add<Transform>("Spawn");
        pillar.spawnPos = pillar.spawn.Add<Transform>("Spawn place").Standing(BRIDGE_START, 0f, 0f);
        root.Add(new GradeLayout(pillar));

        // The neighbour stands beside the character's way, which leads over the middle.
        pillar.neighbour = root.Add<RaidedNeighbour>("Neighbour").Standing(ASIDE, 0f, ASIDE).Hidden();
        pillar.neighbour.place = pillar.neighbour.Add<CharacterManager>("Character");
        pillar.OnCollectableHit.Add(root.Sound("note").Play);
        pillar.OnStealHit.Add(root.Particles("coin", burst: 8).Standing(0f, 0.4f, 0f).Play);
        pillar.OnGrantGae.Add(root.Particles("star", burst: 8).Standing(0f, 0.4f, 0f).Play);
        pillar.OnAttackHit.Add(root.Particles("smoke", burst: 8).Standing(0f, 0.4f, 0f).Play);
    }
}
