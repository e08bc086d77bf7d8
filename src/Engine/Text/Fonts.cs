namespace Kestrane.Engine;

/// <summary>
/// The fonts by name, each read once. A missing one is noted in the log; a stand-in measures its texts. Letters that a font lacks come from the
/// font "Spare", which is read when the first one is needed.
/// </summary>
internal sealed class Fonts
{
    private readonly string folder;
    private readonly Action<string> note;
    private readonly Dictionary<string, FontFace> faces = [];
    private readonly Lazy<FontFace?> spare;

    public Fonts(string folder, Action<string> note)
    {
        (this.folder, this.note) = (folder, note);
        spare = new Lazy<FontFace?>(() => Read("Spare", bold: null, spare: null));
    }

    public FontFace Get(string name)
    {
        if (faces.TryGetValue(name, out FontFace? face))
            return face;

        face = Read(name, Read(name + "Bold", bold: null, spare), spare);
        if (face is null)
        {
            note($"No font '{name}' in {folder}; its texts can't be drawn.");
            face = new FontFace();
        }

        return faces[name] = face;
    }

    private FontFace? Read(string name, FontFace? bold, Lazy<FontFace?>? spare)
    {
        string path = Path.Combine(folder, name + ".ttf");
        return File.Exists(path) ? new FontFace(File.ReadAllBytes(path), bold, spare, note) : null;
    }
}
