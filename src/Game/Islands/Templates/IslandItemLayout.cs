namespace Kestrane.Ombrix;

/// <summary>
/// A building with everything around it: the plot with its sign, the scaffolding, dust and sparks, and the smoke when it is broken.
/// </summary>
internal sealed class IslandItemLayout(string id, PlannedBuilding plan) : WorldLayout<IslandItem>
{
    private const float GAP = 0.12f;

    /// <summary>Turns the building in its picture, so that one side is visible, too.</summary>
    private const float PICTURE_YAW = 25f;
    private const float BUBBLE_HEIGHT = 0.4f;

    /// <summary>The height of the round buttons over the building's sign, which keeps them below the text over the island.</summary>
    private const float OFFER_HEIGHT = 0.85f;
    private const float OFFER_SIZE = 96f;
    private const float HIGHEST_BUBBLE = 1.2f;
    private const float ROOF_HEIGHT = 0.3f;
    private const float ATTACKER_X = -78f;
    private const float RISE_SECONDS = 0.25f;

    /// <summary>The scaffold's height at the start, as a share of its full height.</summary>
    private const float LOWEST_SCAFFOLD = 0.3f;
    private const float POP_SECONDS = 0.5f;
    private const float NAME_SECONDS = 1.8f;

    private readonly Vector3 min = plan.Mesh.Min, max = plan.Mesh.Max;

    private float HalfWidth => MathF.Max(MathF.Max(max.X, -min.X), MathF.Max(max.Z, -min.Z)) + GAP;

    protected override void Build(Transform root, IslandItem item)
    {
        item.id = id;
        item.picture = Picture.Of(plan.Mesh, plan.Yaw + PICTURE_YAW);

        MeshView house = root.Mesh(plan.Mesh).Hidden();
        house.Transform.LocalAngles = new Vector3(0f, plan.Yaw, 0f);
        MeshView plot = root.Mesh(Sites.Soil(HalfWidth)), supplies = plot.Mesh(Sites.Supplies(HalfWidth));
        item.OnAvailableBuy.Add(supplies.Show);
        item.OnBuilding.Add(supplies.Hide);
        MeshView scaffold = root.Mesh(Sites.Scaffold(HalfWidth, max.Y)).Hidden();
        Image sign = WireTarget(root, item, heightOfPlot: supplies.Mesh!.Max.Y);

        WireGrowth(item, house, plot, scaffold);
        WireDamage(item, house, plot);
        WireSelection(root, item, house, plot);
        WireBubbles(root, item, sign);
    }

    /// <summary>A press meets what is seen there: a free plot is small and low, and covers none of those behind it.</summary>
    /// <returns>The place of the plot's sign, where a press counts even if a finished building stands before it.</returns>
    private Image WireTarget(Transform root, IslandItem item, float heightOfPlot)
    {
        Collider target = root.Add<Collider>("Target");
        item.button = target.With<Button>();

        // The second press on a broken building asks who has broken it.
        item.button.IsSwitch = true;
        Image sign = target.Canvas(OFFER_SIZE, OFFER_SIZE, facesCamera: true, isInFront: true)
            .Standing(0f, OFFER_HEIGHT - heightOfPlot / 2f, 0f).Image("white").Fill();
        sign.Color = Color.Transparent;
        ReachOverHouse();
        item.OnAvailableBuy.Add(() =>
        {
            Reach(Sites.PlotReach(HalfWidth), heightOfPlot);
            sign.Show();
        });
        item.OnBuilding.Add(ReachOverHouse);
        item.OnRenderOn.Add(_ => ReachOverHouse());
        item.OnBrokenItem.Add(ReachOverHouse);
        return sign;

        void ReachOverHouse()
        {
            Reach(HalfWidth, MathF.Max(max.Y, 1f));
            sign.Hide();
        }

        void Reach(float half, float height)
        {
            target.Standing(0f, height / 2f, 0f);
            target.Size = new Vector3(half * 2f, height, half * 2f);
        }
    }

    private void WireGrowth(IslandItem item, MeshView house, MeshView plot, MeshView scaffold)
    {
        Particles dust = Dust(house.Transform.Parent!, new Color(255, 246, 228, 210), rate: 16f);
        Particles sparks = Sparks(house.Transform.Parent!);
        SoundSource hammer = item.Sound("hammer"), ready = item.Sound("ready");
        int beats = 0;

        item.OnAvailableBuy.Add(() =>
        {
            plot.Show();
            house.Hide();
            scaffold.Hide();
            dust.Stop();
        });
        item.OnBuilding.Add(() =>
        {
            beats = 0;
            house.Show();
            scaffold.Show();
            dust.Play();
        });
        item.OnTimeTick.Add((_, done) =>
        {
            house.Transform.LocalScale = new Vector3(1f, MathF.Max(0.05f, done), 1f);
            scaffold.Transform.LocalScale = new Vector3(1f, MathF.Min(1f, LOWEST_SCAFFOLD + done), 1f);
            if ((int)(done * 9f) <= beats)
                return;

            beats++;
            hammer.Play();
        });
        item.OnRenderOn.Add(_ =>
        {
            plot.Hide();
            scaffold.Hide();
            dust.Stop();
            house.Show();
            house.Animate(POP_SECONDS, t =>
                house.Transform.LocalScale = new Vector3(2f - t, t, 2f - t),
                    new Curve((0f, 0.8f), (0.35f, 1.14f), (0.7f, 0.96f), (1f, 1f)));
        });
        item.OnReadyRunOnce.Add(() =>
        {
            sparks.Play();
            ready.Play();
        });
    }

    private void WireDamage(IslandItem item, MeshView house, MeshView plot)
    {
        Particles smoke = house.Transform.Parent!.Smoke(HalfWidth, max.Y);
        Material clean = house.Material, sooty = clean.Sooty();
        SoundSource repair = item.Sound("repair");

        item.OnBrokenItem.Add(() =>
        {
            plot.Hide();
            house.Show();
            house.Material = sooty;
            house.Transform.LocalAngles = Ruins.Lean(plan.Yaw);
            smoke.Play();
        });
        item.OnRepairing.Add(() =>
        {
            smoke.Stop();
            repair.Play();
            _ = house.Transform.TurnTo(new Vector3(0f, plan.Yaw, 0f), item.repairTime, Curve.OutBounce);
        });
        item.OnRenderOn.Add(_ =>
        {
            smoke.Stop();
            house.Material = clean;
            house.Transform.LocalAngles = new Vector3(0f, plan.Yaw, 0f);
        });
    }

    private void WireSelection(Transform root, IslandItem item, MeshView house, MeshView plot)
    {
        MeshView ring = root.Mesh(Sites.Ring(HalfWidth)).Hidden();
        ring.Material.SetNumber(Material.GLOW, 0.6f);
        ring.With<Animator>().State("Pulse", 1.2f).Loop().Track(t =>
        {
            // A plot may be much smaller than its building.
            float share = house.SceneObject.IsActive ? 1f : Sites.PlotReach(HalfWidth) / HalfWidth;
            ring.Transform.LocalScale = new Vector3(share * (1f + 0.05f * MathF.Sin(t * MathF.Tau)));
        }, Curve.Linear);
        item.OnSelection.Add(() =>
        {
            ring.Show();
            Stretch(house.SceneObject.IsActive ? house : plot);
        });
        item.OnDeselect.Add(ring.Hide);
        SoundSource tap = item.Sound("tap");
        item.OnAdmired.Add(_ =>
        {
            Stretch(house);
            tap.Play();
        });

        static void Stretch(MeshView shown) => shown.Animate(RISE_SECONDS, t =>
            shown.Transform.LocalScale = new Vector3(1f, 1f + 0.12f * MathF.Sin(t * MathF.PI), 1f), Curve.Linear);
    }

    private void WireBubbles(Transform root, IslandItem item, Image sign)
    {
        Rect canvas = root.Canvas(260f, 150f, facesCamera: true, isInFront: true)
            .Standing(0f, MathF.Min(max.Y, HIGHEST_BUBBLE) + BUBBLE_HEIGHT, -HalfWidth - BUBBLE_HEIGHT);
        canvas.With<CanvasGroup>().IgnoresPresses = true;
        Rect time = canvas.Column(gap: 2f).Hidden();
        Label text = time.Text("", Look.Number with { Size = 40f });
        Image track = time.Image("barTrack").Sized(170f, 34f);
        Image fill = track.Image("barGreen").Fill(4f);
        Image boost = track.Image("badge").Sized(72f, 72f).At(Spot.Right, -40f).Breathes().Hidden();
        Label speed = boost.Text("", Look.Count);

        Rect plate = canvas.Row(padding: new(24f, 4f, 24f, 10f)).Background("chip").At(Spot.Middle).Hidden();
        Label name = plate.Text("", Look.BoardNumber);
        plate.With<Animator>().State("Told", NAME_SECONDS).Track(plate.SetScale, new((0f, 0.6f), (0.1f, 1.06f), (0.15f, 1f), (0.92f, 1f), (1f, 0f)))
            .At(NAME_SECONDS, plate.Hide);
        SoundSource error = item.Sound("error");
        item.OnAdmired.Add(Tell);
        item.OnCancelBuild.Add(() => Refuse("Not built yet"));
        item.OnCancelRepair.Add(() => Refuse("Not repaired yet"));

        Image hammer = sign.Image("buttonRoundGold").Fill().Hidden();
        hammer.Image("hammer").Sized(64f, 64f).At(Spot.Middle);
        hammer.Breathes();

        Rect roof = root.Canvas(120f, 120f, facesCamera: true, isInFront: true).Standing(-HalfWidth * 0.3f, max.Y + ROOF_HEIGHT, 0f);
        Image broken = roof.Image("buttonRoundGold").Sized(92f, 92f).Hidden();
        Image help = broken.Image("tools").Sized(64f, 64f).At(Spot.Middle);
        broken.Breathes();
        broken.With<Button>().OnClick.Add(() =>
        {
            // A press on the selected building leads to whoever broke it. Here, the face beside the tools does.
            if (!item.isSelected)
                item.button.Click();
        });
        item.attacker = broken.Attacker().At(Spot.Right, ATTACKER_X, -12f);

        // The text is in lower case, because capital letters would look like digits here.
        item.OnTimeTick.Add((left, done) => (text.Text, fill.FillAmount) = (left.ToLowerInvariant(), done));
        item.OnBuilding.Add(time.Show);
        item.OnBuilding.Add(hammer.Hide);
        item.OnAffordable.Add(hammer.SceneObject.SetActive);
        item.OnSelection.Add(hammer.Hide);
        item.OnBoost.Add(() =>
        {
            speed.Text = $"x{item.BoostSpeed}";
            fill.Picture = fill.Host.Assets.GetPicture("barOrange");
            boost.Show();
        });
        item.OnBoostOff.Add(() =>
        {
            fill.Picture = fill.Host.Assets.GetPicture("barGreen");
            boost.Hide();
        });
        item.OnBrokenItem.Add(broken.Show);
        item.OnBrokenItemWithAd.Add(hasPostcard => help.Picture = help.Host.Assets.GetPicture(hasPostcard ? "invite" : "tools"));
        item.OnRepairing.Add(broken.Hide);
        item.OnAvailableBuy.Add(time.Hide);
        item.OnRenderOn.Add(_ =>
        {
            time.Hide();
            broken.Hide();
        });

        void Tell(string text)
        {
            name.Text = text;
            plate.Hide();
            plate.Show();
        }

        void Refuse(string text)
        {
            Tell(text);
            error.Play();
        }
    }

    private static Particles Dust(Transform root, Color color, float rate)
    {
        Particles dust = root.Add<Transform>("Dust").Particles("dust", burst: 6);
        (dust.Rate, dust.Color, dust.Gravity, dust.Speed, dust.Spread, dust.Size) = (rate, color, -0.4f, 1.7f, 85f, 0.75f);
        return dust;
    }

    private Particles Sparks(Transform root)
    {
        Particles sparks = root.Add<Transform>("Sparks").Standing(0f, max.Y * 0.6f, 0f).Particles("star", burst: 26);
        (sparks.Speed, sparks.Spread, sparks.Size, sparks.Gravity) = (4.2f, 60f, 0.26f, 6f);
        return sparks;
    }
}
