namespace Kestrane.Ombrix;

/// <summary>The opponent's island behind, the player's raft in front, and a camera that shows both in every window.</summary>
internal sealed class AttackStageLayout : WorldLayout<AttackStage>
{
    private const float CATAPULT = 1.45f, PUMPKIN = 1.2f;

    /// <summary>The corners of the island and of the raft, which the camera keeps in view.</summary>
    private static readonly Vector3[] corners =
        [new(-3.5f, 0f, -1f), new(3.5f, 0f, -1f), new(0f, 3.3f, 3.9f), new(0f, 0f, -8.9f)];

    protected override void Build(Transform root, AttackStage stage)
    {
        stage.view = root.Stage(Stages.Raids, Skies.Day, pitch: 33f, fieldOfView: 44f, corners);
        stage.loader = root.Add<IslandLoader>("Island");

        // The island has a sea, sky and light of its own.
        foreach (Component own in (Component[])[stage.view.sea, stage.view.sky, stage.view.sun])
            own.Hide();

        AddRaft(root, stage);
        AddNearView(root, stage);
        stage.shield = root.Mesh(AttackForms.Shield()).Hidden();
        stage.shield.Material.SetNumber(Material.GLOW, 0.7f);
        stage.sign = stage.shield.Canvas(76f, 76f, facesCamera: true).Standing(0f, 0.5f, -1f).Image("shield").Fill();

        stage.creak = root.Sound("creak");
        stage.whistle = root.Sound("whistle");
        stage.thump = root.Sound("thump");
        stage.ring = root.Sound("shieldRing");
    }

    private static void AddRaft(Transform root, AttackStage stage)
    {
        Transform raft = stage.raft = root.Add<Transform>("Raft").Standing(-0.35f, Land.SEA_LEVEL + 0.1f, -5.75f, yaw: 8f);
        raft.Mesh(AttackForms.Raft());
        raft.With<Animator>().State("Float", 3.6f).Loop().Track(t =>
        {
            (float sin, float cos) = MathF.SinCos(t * MathF.Tau);
            raft.LocalAngles = new Vector3(1.5f * sin, 8f, 2f * cos);
        });

        MeshView catapult = raft.Mesh(AttackForms.Catapult()).Standing(0.5f, 0.16f, 0.15f);
        catapult.SetScale(CATAPULT);
        Transform arm = stage.arm = catapult.Mesh(AttackForms.Arm()).Transform;
        arm.LocalPosition = AttackForms.Axle;
        stage.load = () =>
        {
            MeshView pumpkin = arm.Mesh(AttackForms.Pumpkin());
            pumpkin.Transform.LocalPosition = AttackForms.Spoon + new Vector3(0f, 0.08f, 0f);
            pumpkin.SetScale(PUMPKIN);
            return pumpkin;
        };

        // The bubble opens to the right, where no building is hidden by it.
        stage.mouth = raft.Add<Transform>("Mouth").Standing(-0.1f, -0.42f, 0.1f);
    }

    private static void AddNearView(Transform root, AttackStage stage)
    {
        VirtualCamera near = stage.near = root.Add<VirtualCamera>("Near").Hidden();
        (near.Camera, near.Priority, near.BlendSeconds, near.Margin) = (stage.view.camera, 1, 1.3f, 0f);
        near.Transform.LocalAngles = new Vector3(28f, 0f, 0f);
        for (int i = 0; i < 3; i++)
            stage.nearCorners.Add(root.Add<Transform>("Corner"));
        near.Targets.AddRange(stage.nearCorners);
    }
}
