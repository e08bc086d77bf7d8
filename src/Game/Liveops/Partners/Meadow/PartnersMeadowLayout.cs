/*
 * Builds the meadow's scene and fills the fields that PartnersMeadow and PartnersPlot work with.
 * Build sets up the camera stage and the scenery, then hands the meadow a make function and has
 * Divide call it for each plot. Divide can call it again later, so AddPlot also runs after Build
 * has ended. AddPlot and AddSign leave many parts hidden, and the plot's own methods show them as
 * its state changes.
 */
namespace Kestrane.Ombrix;

[Asset("Partners/Meadow")]
internal sealed class PartnersMeadowLayout : WorldLayout<PartnersMeadow>
{
    /// <summary>The size of the prize at the end of a house's bar.</summary>
    private const float PRIZE = 104f;
    private const float PITCH = 50f, NEAR_PITCH = 27f, FIELD_OF_VIEW = 30f;

    /// <summary>The corners that the camera keeps in view: the island, with room for the controls.</summary>
    private static readonly Vector3[] corners = [new(-4.75f, 0f, -5f), new(4.75f, 0f, -5f), new(0f, 0f, -11f), new(0f, 0f, 12.4f)];

    /// <summary>The corners that the camera keeps in view when it looks at a single plot, above the wheel.</summary>
    private static readonly Vector3[] nearCorners = [new(-2.15f, 0f, -1.6f), new(2.15f, 0f, -1.6f), new(0f, 3.5f, 0f), new(0f, -3.2f, -1.6f)];

    /// <summary>
    /// Functions, so that a house's meshes are made only when a plot needs them, anew for each
    /// plot.
    /// </summary>
    private static readonly Func<IReadOnlyList<Mesh>>[] houses =
    [
        () => PartnersForms.House(new Color(216, 69, 60), new Color(92, 106, 150), PartnersForms.Flag(Paint.Yellow)),
        () => PartnersForms.House(new Color(255, 216, 128), new Color(226, 84, 62), PartnersForms.Sails(Paint.White)),
        () => PartnersForms.House(Paint.Sky, Paint.Orange, PartnersForms.Flag(Paint.Red)),
        () => PartnersForms.House(Paint.Yellow, Paint.Teal, PartnersForms.Flag(Paint.Purple)),
    ];

    protected override void Build(Transform root, PartnersMeadow meadow)
    {
        meadow.stage = root.Stage(Stages.Events, Skies.Day, PITCH, FIELD_OF_VIEW, corners);
        // LookAt waits just as long, so its task ends when the camera arrives.
        meadow.stage.view.BlendSeconds = PartnersPlot.GLIDE_SECONDS;
        root.Mesh(PartnersForms.Ground());
        root.Mesh(Boats.All[0]).Standing(-2.6f, Land.SEA_LEVEL, 18f, yaw: 70f).SetScale(1.5f);
        root.Mesh(Boats.All[1]).Standing(5.4f, Land.SEA_LEVEL, 15f, yaw: -60f).SetScale(1.5f);
        // Reads the stage when called, so the stage must be set by then. Houses repeat: a plot
        // with index 5 gets house 1.
        meadow.make = index => AddPlot(root, meadow.stage, houses[index % houses.Length]());
        meadow.Divide(houses.Length);
    }

    private static PartnersPlot AddPlot(Transform root, StageView stage, IReadOnlyList<Mesh> house)
    {
        PartnersPlot plot = root.Add<PartnersPlot>("Plot");
        plot.site = plot.Mesh(Sites.Plot(1.3f)).Hidden();
        plot.ground = plot.Mesh(PartnersForms.Plot());
        plot.scaffold = plot.Mesh(Sites.Scaffold(1.3f, 1.5f).Add(PartnersForms.Sawhorse(), new(0f, 0f, -2f))).Hidden();
        // Empty until ShowSteps merges the finished steps into it. It has the same height as the
        // single steps, so the house doesn't jump when they are merged.
        plot.standing = plot.Mesh(new Mesh()).Standing(0f, 0.05f, 0f).Hidden();
        // The order is the building order: ShowSteps takes the first ones, and Grow adds the next.
        foreach (Mesh step in house)
            plot.steps.Add(plot.Mesh(step).Standing(0f, 0.05f, 0f).Hidden());

        plot.press = plot.Canvas(460f, 520f, facesCamera: true).Standing(0f, 0.9f, -0.8f).Area().Fill().With<Button>();
        AddSign(plot);
        plot.hammer = plot.Sound("hammer");

        plot.view = plot.Add<VirtualCamera>("Near");
        (plot.view.Camera, plot.view.Margin, plot.view.Priority, plot.view.BlendSeconds) = (stage.camera, 0f, -1, PartnersPlot.GLIDE_SECONDS);
        plot.view.Transform.LocalAngles = new Vector3(NEAR_PITCH, 0f, 0f);
        // The targets belong to the plot, so they follow when Divide moves or shrinks it.
        foreach (Vector3 corner in nearCorners)
            plot.view.Targets.Add(plot.Add<Transform>("Corner").Standing(corner.X, corner.Y, corner.Z));
        return plot;
    }

    private static void AddSign(PartnersPlot plot)
    {
        plot.sign = plot.Canvas(440f, 130f, facesCamera: true).Standing(0f, 0.7f, -3.1f).With<CanvasGroup>();
        plot.bar = plot.sign.Bar("barPartners", 330f, 62f).At(Spot.Middle, -32f);
        plot.bar.Rect.With<CanvasGroup>().IgnoresPresses = true;
        plot.score = plot.bar.Text("", Look.Caption).At(Spot.Middle, y: 2f);
        plot.plate = plot.sign.PrizePlate(PRIZE, out plot.prize).At(Spot.Middle, 146f);
        plot.news = plot.sign.Image(Currencies.PARTNERS_POINTS).Sized(84f, 84f).At(Spot.Middle, -164f).Breathes().Hidden();
        // The tick and the invitation share the middle with the bar: Show swaps the bar for the
        // tick, and Offer hides both for the invitation.
        plot.done = plot.sign.Image("tick").Sized(110f, 110f).At(Spot.Middle).Hidden();
        plot.invitation = plot.sign.SmallButton("Invite", Look.Green).At(Spot.Middle).Breathes().Hidden();
        foreach (Image image in (Image[])[plot.news, plot.done])
            image.IgnoresPresses = true;
    }
}
