namespace Kestrane.Engine;

/// <summary>The fonts by name, each read once. A missing one is noted in the log; a stand-in measures its texts.</summary>
internal sealed class Fonts(string folder, Action<string> note)
{
    private readonly Dictionary<string, FontFace> faces = [];

    public FontFace Get(string name)
    {
        if (faces.TryGetValue(name, out FontFace? face))
            return face;

        face = Read(name, Read(name + "Bold", bold: null));
        if (face is null)
        {
            note($"No font '{name}' in {folder}; its texts can't be drawn.");
            face = new FontFace();
        }

        return faces[name] = face;
    }

    private FontFace? Read(string name, FontFace? bold)
    {
        string path = Path.Combine(folder, name + ".ttf");
        return File.Exists(path) ? new FontFace(File.ReadAllBytes(path), bold) : null;
    }
}
