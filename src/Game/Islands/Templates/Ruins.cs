namespace Kestrane.Ombrix;

/// <summary>The look of a building that a raid has broken: it leans, is black with soot, and smokes until it is repaired.</summary>
internal static class Ruins
{
    private const float FACE_SIZE = 84f, LONGEST_NAME = 150f, BELOW_FACE = 24f;

    private static readonly TextStyle nameStyle = Look.Count with { Size = 26f };
    private static readonly Color soot = new(124, 104, 114);

    /// <summary>The smoke changes from black to white.</summary>
    private static readonly Color[] smoke = [new(112, 102, 116, 215), new(158, 148, 160, 205), new(206, 198, 206, 190)];

    /// <param name="yaw">The building's own angle.</param>
    public static Vector3 Lean(float yaw) => new(5f, yaw, -12f);

    public static Material Sooty(this Material clean)
    {
        Material sooty = clean.Copy();
        sooty.Color = soot;
        return sooty;
    }

    /// <summary>Adds smoke beside the roof, which rises when it is played.</summary>
    public static Particles Smoke(this Transform building, float halfWidth, float height)
    {
        Particles rising = building.Add<Transform>("Smoke").Standing(halfWidth * 0.6f, height * 0.6f, 0f).Particles("smoke", burst: 6);
        (rising.Rate, rising.Colors, rising.Size, rising.MaxLifetime) = (8f, smoke, 0.6f, 2.2f);
        (rising.Gravity, rising.Speed, rising.Spread) = (-0.5f, 0.7f, 18f);
        return rising;
    }

    /// <summary>Adds the face and name of the player who broke the building.</summary>
    public static NamePlate Attacker(this Component place)
    {
        NamePlate plate = place.Area().Sized(FACE_SIZE, FACE_SIZE).With<NamePlate>();
        plate.face = plate.Face(FACE_SIZE);

        // The name may be wider than the face.
        Rect below = plate.Area().Sized(2f * LONGEST_NAME, FACE_SIZE / 2f).At(Spot.Bottom, y: -BELOW_FACE);
        plate.name = below.Row(padding: new(10f, 0f, 10f, 4f)).Background("chip").At(Spot.Middle).Text("", nameStyle);
        plate.longestName = LONGEST_NAME;
        return plate;
    }
}
