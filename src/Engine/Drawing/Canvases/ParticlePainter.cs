namespace Kestrane.Engine;

internal sealed class ParticlePainter(QuadBrush brush, PictureTiles pictures)
{
    /// <summary>How often a fluttering particle turns over while it turns once in the plane of the picture.</summary>
    private const float TURNS_OVER = 1.7f;

    /// <param name="right">The viewer's right, as <paramref name="up"/> is the viewer's up, in the space in which the particles fly.</param>
    public void Paint(Particles particles, Vector3 right, Vector3 up, float alpha, float pixelsPerUnit, int mask = -1)
    {
        if (particles.Living.IsEmpty || particles.Picture is not { IsMissing: false } picture)
            return;
        if (pictures.Find(picture, particles.Size * pixelsPerUnit) is not { } tile)
            return;

        Matrix4x4 space = particles.Space?.WorldMatrix ?? Matrix4x4.Identity;
        Vector2 half = new Vector2(1f, (float)picture.Height / picture.Width) / 2f;
        foreach (ref readonly Particle particle in particles.Living)
        {
            Vector2 way = particles.Trail > 0f ? new(Vector3.Dot(particle.Velocity, right), Vector3.Dot(particle.Velocity, up)) : default;
            (float sin, float cos) = MathF.SinCos(particles.Trail > 0f ? MathF.Atan2(-way.X, way.Y) : particle.Angle);
            float length = particle.Size + way.Length() * particles.Trail;
            if (particles.Flutters)
                length *= MathF.Cos(particle.Angle * TURNS_OVER);
            Vector3 across = (right * cos + up * sin) * particle.Size, upwards = (up * cos - right * sin) * length;
            Matrix4x4 plane = new(
                across.X, across.Y, across.Z, 0f, upwards.X, upwards.Y, upwards.Z, 0f, 0f, 0f, 0f, 0f,
                particle.Position.X, particle.Position.Y, particle.Position.Z, 1f);
            brush.SetPlane(plane * space, mask);

            Color color = ImagePainter.Blend(particle.Color, alpha * particle.Opacity);
            brush.Color = particles.IsGlowing ? new Color(color.R, color.G, color.B, (byte)0) : color;
            brush.Draw(tile, -half, half, tile.Corner, tile.Corner + tile.Extent);
        }
    }
}
