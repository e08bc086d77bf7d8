/*
 * Builds the scene objects of one building on a raided island and ties their looks to the item's
 * events. Build creates the house, its empty plot, a press target and the mark; AddMark and
 * WireDamage then subscribe to the item. At first the plot shows in place of the hidden house,
 * until OnTarget or OnBrokenItem swaps them. OnHit starts the collapse, which squashes the house
 * and then tips it over.
 */
namespace Kestrane.Ombrix;

/// <summary>A building with a target mark, and the animation of its collapse.</summary>
internal sealed class IslandItemAttackLayout(int number, PlannedBuilding plan) : WorldLayout<IslandItemAttack>
{
    private const float SQUASH_SECONDS = 0.08f, SQUASH = 0.3f, TIP_SECONDS = 0.6f;
    private const float MARK = 88f, MARK_HEIGHT = 0.6f, MARK_SECONDS = 0.12f;

    protected override void Build(Transform root, IslandItemAttack item)
    {
        item.id = $"island_1_item_{number}";
        Vector3 min = plan.Mesh.Min, max = plan.Mesh.Max;
        // The farthest reach from the origin along either ground axis, so that a centred square
        // covers a mesh that is off centre: x from -2 to 3 and z from -1 to 4 give 4, so the
        // target is 8 wide.
        float half = MathF.Max(MathF.Max(max.X, -min.X), MathF.Max(max.Z, -min.Z));

        MeshView house = item.house = root.Mesh(plan.Mesh).Hidden();
        house.Transform.LocalAngles = new Vector3(0f, plan.Yaw, 0f);
        MeshView plot = root.Mesh(Sites.Plot(half));
        // This has to come before AddMark, which takes the button's Click. The height is at least
        // 1, so that flat buildings can be pressed too.
        item.button = AddTarget(root, half, MathF.Max(max.Y, 1f)).Hidden();
        Rect sign = root.Canvas(MARK, MARK, facesCamera: true, isInFront: true).Standing(0f, MARK_HEIGHT, 0f);
        AddMark(sign, item);

        // Buildings behind the name can be chosen.
        item.attacker = sign.Attacker().PopsIn().Hidden();
        item.attacker.With<CanvasGroup>().IgnoresPresses = true;
        WireDamage(root, item, plot, half, max.Y);
    }

    private static Button AddTarget(Transform root, float half, float height)
    {
        Collider target = root.Add<Collider>("Target").Standing(0f, height / 2f, 0f);
        target.Size = new Vector3(half * 2f, height, half * 2f);
        return target.With<Button>();
    }

    /// <summary>
    /// No building hides the mark, and it is small enough to leave its own visible. All have one height, so that they are as far apart as the
    /// buildings' places.
    /// </summary>
    private static void AddMark(Rect sign, IslandItemAttack item)
    {
        Rect mark = sign.Area().Fill().Hidden();
        mark.Image("aim").Fill().Breathes();
        item.mark = mark.With<Button>();
        // A press on the mark counts as a press on the building, so listeners need only the one
        // button.
        item.mark.OnClick.Add(item.button.Click);
        item.OnTarget.Add(() =>
        {
            mark.Show();
            mark.Transform.ScaleTo(1f, MARK_SECONDS, Curve.OutBack);
        });
        item.OnAfterShot.Add(() => mark.Transform.ScaleTo(0f, MARK_SECONDS, Curve.InQuad));
    }

    private void WireDamage(Transform root, IslandItemAttack item, MeshView plot, float half, float height)
    {
        MeshView house = item.house;
        Particles smoke = root.Smoke(half, height);
        item.OnTarget.Add(Stand);
        // A building that is already broken gets the final pose of FallIn at once, without the
        // animation.
        item.OnBrokenItem.Add(() =>
        {
            Stand();
            house.Material = house.Material.Sooty();
            house.Transform.LocalAngles = Ruins.Lean(plan.Yaw);
            smoke.Play();
        });
        item.OnHit.Add(() => FallIn(house, smoke).Forget("Breaking a building"));

        void Stand()
        {
            plot.Hide();
            house.Show();
        }
    }

    private async Task FallIn(MeshView house, Particles smoke)
    {
        Vector3 upright = house.Transform.LocalAngles, lean = Ruins.Lean(plan.Yaw);
        await house.Animate(SQUASH_SECONDS, Squash, Curve.OutQuad);
        // The house can disappear during the wait, and then its material and angles must not be
        // touched.
        if (!house.Exists())
            return;

        house.Material = house.Material.Sooty();
        smoke.Play();
        await house.Animate(TIP_SECONDS, t =>
        {
            // The squash eases off while the house tips, so it ends at full size: halfway, the
            // height is 0.85 and the width 1.075.
            Squash(1f - t);
            house.Transform.LocalAngles = Vector3.Lerp(upright, lean, t);
        }, Curve.OutBounce);

        void Squash(float t)
        {
            float width = 1f + SQUASH / 2f * t;
            house.Transform.LocalScale = new Vector3(width, 1f - SQUASH * t, width);
        }
    }
}
