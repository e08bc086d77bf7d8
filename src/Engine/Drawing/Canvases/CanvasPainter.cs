namespace Kestrane.Engine;

internal sealed class CanvasPainter
{
    private readonly QuadBrush brush;
    private readonly PictureTiles pictures;
    private readonly TileAtlas atlas;
    private readonly ImagePainter images;
    private readonly TextPainter texts;
    private readonly ParticlePainter particles;

    public CanvasPainter(QuadBatch batch, PictureTiles pictures, TileAtlas atlas)
    {
        this.pictures = pictures;
        this.atlas = atlas;
        brush = new QuadBrush(batch);
        images = new ImagePainter(brush, pictures, atlas);
        texts = new TextPainter(brush, atlas);
        particles = new ParticlePainter(brush, pictures);
    }

    public void Paint(VisibleCanvas canvas)
    {
        brush.SetMasks(canvas.Masks);
        float unit = canvas.IsInWorld ? canvas.Root.WorldScale.Y : 1f;
        foreach (ref readonly VisibleElement element in canvas.Elements)
        {
            SetPlace(canvas, element);
            switch (element.Component)
            {
                case Image image:
                    images.Paint(image, element, canvas.PixelsPerUnit);
                    break;
                case Label label:
                    float scale = new Vector3(element.ToWorld.M21, element.ToWorld.M22, element.ToWorld.M23).Length() / unit;
                    texts.Paint(label, element, canvas.PixelsPerUnit, scale);
                    break;
                case Particles flying:
                    particles.Paint(flying, Vector3.UnitX, Vector3.UnitY, element.Alpha, canvas.PixelsPerUnit, element.Mask);
                    break;
            }
        }
    }

    /// <summary>Paints particles in the world; their quads face the camera.</summary>
    public void Paint(List<Particles> flying, Camera camera, float windowHeight)
    {
        Quaternion rotation = camera.Transform.Rotation;
        Vector3 right = Vector3.Transform(Vector3.UnitX, rotation), up = Vector3.Transform(Vector3.UnitY, rotation);
        float pixelsAtOneMetre = camera.Projection.M22 * windowHeight / 2f;
        foreach (Particles each in flying)
        {
            float distance = MathF.Max(1f, Vector3.Distance(each.Transform.Position, camera.Transform.Position));
            if (each.Space is null)
                particles.Paint(each, right, up, 1f, pixelsAtOneMetre / distance);
        }
    }

    private void SetPlace(VisibleCanvas canvas, in VisibleElement element)
    {
        bool isOutside = element.Component is Image { IsOutsideMask: true };
        brush.SetPlane(element.ToWorld, isOutside ? -1 : element.Mask);
        if (element.IsEarly)
            brush.Hide();

        // Of several masks with a shape, only the innermost one is applied.
        for (int i = element.Mask; i >= 0; i = canvas.Masks[i].Outer)
        {
            ref readonly VisibleMask mask = ref canvas.Masks[i];
            if ((mask.Shape is null && !isOutside) || !Matrix4x4.Invert(mask.ToWorld, out Matrix4x4 toMask))
                continue;

            if (FindShape(mask, canvas.PixelsPerUnit) is { } shape)
                brush.SetShape(shape, toMask * Matrix4x4.CreateTranslation(-mask.Min.X, -mask.Min.Y - mask.Size.Y, 0f)
                    * Matrix4x4.CreateScale(1f / mask.Size.X, -1f / mask.Size.Y, 1f), isOutside);
            else if (mask.Shape is { } coming && coming.Tiles.Exists(static tile => tile.IsUnderway))
                brush.Hide(); // Until its mask is painted, a picture would have square corners.
            return;
        }
    }

    private Tile? FindShape(in VisibleMask mask, float pixelsPerUnit)
    {
        if (mask.Shape is { IsMissing: false } shape)
            return pictures.Find(shape, mask.Size.X * pixelsPerUnit);

        return atlas.Use(atlas.White) ? atlas.White : null;
    }
}
