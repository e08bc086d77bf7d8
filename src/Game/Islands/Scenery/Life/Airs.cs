namespace Kestrane.Ombrix;

/// <summary>The gulls and particles in the air of each theme. Themes that aren't listed have only gulls.</summary>
[Asset("Air/")]
internal sealed class Airs : IAssetSet<AirLayout>
{
    private static readonly Dictionary<string, AirLayout> special = new()
    {
        ["Snow"] = new(new Drift("dust", 0.17f, 0.8f, 22f)),
        ["Forest"] = new(new Drift("glow", 0.14f, 0f, 8f, new Color(236, 255, 140)) { IsGlowing = true }, hasGulls: false),
        ["Winter"] = new(new Drift("dust", 0.17f, 0.8f, 22f)),
        ["Fairground"] = new(new Drift("balloon", 0.36f, -0.8f, 0.7f)),
        ["Volcano"] = new(new Drift("glow", 0.2f, -1.1f, 16f, Paint.Lava, Paint.Yellow) { IsGlowing = true }, hasGulls: false),
        ["Orchard"] = new(new Drift("petal", 0.13f, 0.7f, 9f)),
        ["Bamboo"] = new(new Drift("leaf", 0.15f, 0.7f, 5f)),
        ["Candy"] = new(new Drift("confettiBit", 0.08f, 0.6f, 12f, Look.Confetti)),
        ["Reef"] = new(new Drift("bubble", 0.17f, -0.7f, 7f)),
        ["Harvest"] = new(new Drift("fallenLeaf", 0.16f, 0.8f, 8f)),
        ["Stars"] = new(new Drift("spark", 0.17f, 0f, 9f, Color.White, Paint.Ice, Paint.Light) { IsGlowing = true }, hasGulls: false)
    };

    public AirLayout Make(string name) => special.GetValueOrDefault(name) ?? new AirLayout(null);
}
