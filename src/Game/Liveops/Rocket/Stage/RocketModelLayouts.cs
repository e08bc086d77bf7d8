namespace Kestrane.Ombrix;

/// <summary>A barrel with a window, and a parasol for its tip.</summary>
[Asset("Rockets/Barrel")]
internal sealed class RocketBarrelLayout : WorldLayout<RocketModel>
{
    private const float PILOT_SIZE = 1.2f;

    protected override void Build(Transform root, RocketModel rocket)
    {
        rocket.hull = root.Mesh(RocketForms.Hull);
        rocket.seat = root.Add<Transform>("Seat").Standing(0f, RocketForms.FLOOR, 0f);
        rocket.seat.SetScale(PILOT_SIZE);
        rocket.cabin = root.Add<Transform>("Cabin");
        rocket.cabin.Mesh(RocketForms.Frame);
        rocket.cabin.Mesh(RocketForms.Tip).Standing(0f, RocketForms.TIP, 0f);
        MeshView glass = rocket.cabin.Mesh(RocketForms.Glass);
        glass.Material.Color = new Color(190, 230, 255) * 0.16f;
        glass.Material.SetNumber(Material.SHINE, 1f);

        rocket.flame = root.Add<Transform>("Flame").Standing(0f, 0.04f, 0f).Hidden();
        rocket.flame.Mesh(RocketForms.Flame).Material.SetNumber(Material.GLOW, 1f);
        rocket.nozzle = rocket.flame.Add<Transform>("Nozzle").Standing(0f, -0.7f, 0.3f);
    }
}

/// <summary>An island with a pad, a tower, and barrels of fuel.</summary>
[Asset("Rockets/Meadow")]
internal sealed class RocketMeadowLayout : WorldLayout<MeshView>
{
    protected override void Build(Transform root, MeshView ground) => ground.Mesh = RocketForms.Island;
}
