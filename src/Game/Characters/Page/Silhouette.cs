namespace Kestrane.Ombrix;

/// <summary>Shows an animal that isn't won yet as a dark shape, which gets its colours from the feet up.</summary>
internal sealed class Silhouette : Component
{
    private const float FLASH_SECONDS = 0.28f;

    /// <summary>Metres from the feet to the top of the helmet.</summary>
    private const float HEIGHT = 1.75f;

    [SceneData] internal MeshView ring = null!;

    private readonly List<(MeshView Part, float Height)> dark = [];
    private float filled;

    public bool IsHiding { get; private set; }

    /// <summary>Drops the parts that were darkened, for another animal or when this one is shown in full.</summary>
    public void Forget()
    {
        foreach ((MeshView part, _) in dark)
            if (part.Exists())
                part.Material = new Material();

        dark.Clear();
        IsHiding = false;
        ring.Hide();
    }

    public void Hide(Character animal, float share)
    {
        Forget();
        IsHiding = share < 1f;
        foreach (MeshView part in animal.meshs)
        {
            Vector3 middle = (part.Mesh!.Min + part.Mesh.Max) / 2f;
            float height = Transform.ToLocal(part.Transform.ToWorld(middle)).Y / HEIGHT;
            if (height <= share)
                continue;

            Paint(part, Look.Silhouette, Host.Assets.GetPicture("white"));
            dark.Add((part, height));
        }

        filled = share;
        ring.Hide();
    }

    /// <summary>Raises a ring of light. The parts that it passes get their colours.</summary>
    public async Task Fill(float share, float seconds)
    {
        float from = filled;
        filled = share;
        ring.Show();
        await this.Animate(seconds, t => LightUpTo(float.Lerp(from, share, t)));
        if (!this.Exists())
            return;

        ring.Hide();
        IsHiding = share < 1f;
    }

    private void LightUpTo(float share)
    {
        dark.RemoveAll(known => !known.Part.Exists());
        ring.Standing(0f, share * HEIGHT, 0f);
        for (int i = dark.Count - 1; i >= 0; i--)
            if (dark[i].Height <= share)
            {
                LightUp(dark[i].Part);
                dark.RemoveAt(i);
            }
    }

    private static void LightUp(MeshView part) => part.Animate(FLASH_SECONDS, t =>
    {
        if (t < 0.4f)
            Paint(part, Color.Lerp(Look.Silhouette, Color.White, t / 0.4f), part.Material.Texture);
        else
            part.Material = new Material();
    }, Curve.Linear);

    /// <summary>Paints the whole part in one colour, without light or shadow.</summary>
    private static void Paint(MeshView part, Color color, Picture? cover)
    {
        (part.Material.Color, part.Material.Texture) = (color, cover);
        part.Material.SetNumber(Material.GLOW, 1f);
    }
}
