namespace Kestrane.Stage;

/// <summary>Pictures as views are told of them.</summary>
internal static class SamplePictures
{
    /// <param name="id">What the view shows with it.</param>
    public static Dictionary<string, object?> One(string id, string picture) => new() { ["id"] = id, ["image_address"] = picture };

    /// <summary>The list of a thing that has a single picture.</summary>
    public static List<Dictionary<string, object?>> Only(string id, string picture) => [One(id, picture)];

    /// <summary>A prize that is known by its picture.</summary>
    public static Dictionary<string, object?> Prize(string picture, long amount) =>
        new() { ["text"] = amount, ["dynamicImages"] = Only("currency_sprite", picture) };
}
