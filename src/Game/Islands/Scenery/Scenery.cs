namespace Kestrane.Ombrix;

/// <summary>
/// The sea around the board. Islands and boats appear ahead, out of sight, and disappear behind the character. They never stand where the
/// path may lead, which is anywhere between right and up.
/// </summary>
internal sealed class Scenery : Component
{
    /// <summary>The size in metres of a field, which holds at most one thing.</summary>
    private const float FIELD = 4.6f;
    private const int FIELDS_ASIDE = 3;
    private const int FIELDS_NEAR = 1;
    private const int FIELDS_FAR = 5;

    /// <summary>The distance in metres between the path and the objects beside it.</summary>
    private const float CLEARANCE = 1.6f;
    private const float ISLAND_RADIUS = 2.1f;
    private const float ROCK_RADIUS = 0.7f;
    private const float SMALL_ISLAND = 0.55f;
    private const float RISE_SECONDS = 0.9f;
    private const float SINK_SECONDS = 0.4f;

    /// <summary>
    /// The distance in front of the character, in fields, beyond which islands sink. It exceeds the character's way to and fro between
    /// two bridges, or islands would come and go.
    /// </summary>
    private const float IN_THE_WAY = 0.65f;
    private const float BOAT_ROOM = 3f;

    /// <summary>Right behind the builder, a sail would seem to grow out of the helmet.</summary>
    private const float BESIDE_BUILDER = 2.4f;

    [SceneData] internal Theme theme = null!;

    private readonly Dictionary<(int Right, int Away), MeshView> placed = [];
    private readonly Dictionary<Mesh, Stack<MeshView>> spare = [];
    private readonly List<(int Right, int Away)> left = [];
    private Transform middle = null!;
    private bool isKnown;
    private (int Right, int Away) looked = (int.MinValue, 0);

    public override void Created()
    {
        base.Created();
        middle = Host.Scenes.Find<PlayerController>(includeHidden: true)!.Transform;
    }

    public override void Update(float deltaTime)
    {
        Vector3 place = middle.Position;
        Vector2 here = ToFields(place);
        (int Right, int Away) field = ((int)MathF.Round(here.X), (int)MathF.Round(here.Y));
        if (field == looked)
            return;

        isKnown = looked.Right != int.MinValue;
        looked = field;
        Clear(field, here);
        for (int away = -FIELDS_NEAR; away <= FIELDS_FAR; away++)
            for (int right = -FIELDS_ASIDE - away / 3; right <= FIELDS_ASIDE + away / 3; right++)
                Fill((field.Right + right, field.Away + away), here);
    }

    /// <summary>Converts a place to fields, whose axes are the camera's: to the right, and away.</summary>
    private static Vector2 ToFields(Vector3 place) => new Vector2(place.X + place.Z, place.Z - place.X) / (MathF.Sqrt(2f) * FIELD);

    private static Vector3 FromFields(Vector2 place) => new Vector3(place.X - place.Y, 0f, place.X + place.Y) * (FIELD / MathF.Sqrt(2f));

    private void Clear((int Right, int Away) middle, Vector2 here)
    {
        left.Clear();
        foreach ((int Right, int Away) field in placed.Keys)
            if (Math.Abs(field.Right - middle.Right) > FIELDS_ASIDE + 3 || field.Away - middle.Away is < -FIELDS_NEAR - 1 or > FIELDS_FAR + 1
                || (field.Away < here.Y - IN_THE_WAY && theme.Islands.Contains(placed[field].Mesh!)))
                left.Add(field);

        foreach ((int Right, int Away) field in left)
            if (placed.Remove(field, out MeshView? thing))
                Sink(thing).Forget("Removing scenery that is out of view");
    }

    private async Task Sink(MeshView thing)
    {
        await thing.Transform.ScaleTo(0f, SINK_SECONDS, Curve.InQuad);
        thing.Hide();
        spare[thing.Mesh!].Push(thing);
    }

    private void Fill((int Right, int Away) field, Vector2 here)
    {
        if (placed.ContainsKey(field))
            return;

        // The field is the seed, so the same field always holds the same thing.
        Random random = new(field.Right * 7919 ^ field.Away * 104729);

        // Islands and boats lie only behind the board: in front of it, near the camera, they would hide it.
        bool isBehind = field.Away > here.Y;
        bool isIsland = random.NextSingle() < 0.6f && isBehind;
        float scale = isIsland ? 0.75f + 0.5f * random.NextSingle() : 0.8f + 0.5f * random.NextSingle();
        Vector2 place = new(field.Right + 0.5f * random.NextSingle() - 0.25f, field.Away + 0.5f * random.NextSingle() - 0.25f);
        float yaw = random.Next(360);
        int kind = random.Next(100);

        Vector2 way = Vector2.Abs(place - here) * FIELD;
        float room = (way.Y - way.X) / MathF.Sqrt(2f) - CLEARANCE;
        if (isIsland && room < ISLAND_RADIUS * scale)
            scale = SMALL_ISLAND;
        if (isIsland && room < ISLAND_RADIUS * scale)
            isIsland = false;
        if (!isIsland && (room < ROCK_RADIUS || kind < 40))
            return;

        bool isBoat = !isIsland && room > BOAT_ROOM && way.X > BESIDE_BUILDER && isBehind && kind % 4 == 0;
        IReadOnlyList<Mesh> forms = isIsland ? theme.Islands : isBoat ? Boats.All : theme.Rocks;
        MeshView thing = Take(forms[kind % forms.Count]);
        if (isBoat)
            thing.WithOne<Sailing>().Home = FromFields(place);

        thing.Transform.Position = FromFields(place);
        thing.Transform.Angles = new Vector3(0f, yaw, 0f);
        placed.Add(field, thing);

        // Things rise out of the sea, unless the whole scenery is new.
        thing.SetScale(isKnown ? 0f : scale);
        if (isKnown)
            _ = thing.Transform.ScaleTo(scale, RISE_SECONDS, Curve.OutBack);
    }

    private MeshView Take(Mesh form)
    {
        if (!spare.TryGetValue(form, out Stack<MeshView>? things))
            spare.Add(form, things = []);
        if (!things.TryPop(out MeshView? thing))
            return this.Mesh(form);

        thing.Show();
        return thing;
    }
}
