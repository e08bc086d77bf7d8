namespace Kestrane.Stage;

/// <summary>Creates the data of pictures, as views need them.</summary>
internal static class SamplePictures
{
    /// <param name="id">The id of the picture's place in the view.</param>
    public static Dictionary<string, object?> One(string id, string picture) => new() { ["id"] = id, ["image_address"] = picture };

    /// <summary>Returns a list with a single picture.</summary>
    public static List<Dictionary<string, object?>> Only(string id, string picture) => [One(id, picture)];

    /// <summary>Returns the data of a prize that is shown by its picture.</summary>
    public static Dictionary<string, object?> Prize(string picture, long amount) =>
        new() { ["text"] = amount, ["dynamicImages"] = Only("currency_sprite", picture) };
}
