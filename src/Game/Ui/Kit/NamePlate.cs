namespace Kestrane.Ombrix;

/// <summary>Says whose something is.</summary>
public sealed class NamePlate : Component
{
    [SceneData] internal Card face = null!;
    [SceneData] internal Label name = null!, line = null!;

    /// <summary>A longer name becomes smaller, then it is cut off. 0 where its place says how long it may be.</summary>
    [SceneData] internal float longestName;

    /// <summary>Whose it is, as they wrote it, and their picture's name or web address.</summary>
    internal (string Name, string? Avatar) Owner { get; private set; } = ("", null);

    /// <param name="avatar">A picture's name or web address.</param>
    public void Render(string playerName, string about, string? avatar)
    {
        Owner = (playerName, avatar);
        (name.Text, line.Text) = (Label.Escape(playerName), about);
        name.IsOneLine = true;
        name.Sized();
        if (longestName > 0f && name.Rect.Size.X > longestName)
            name.Sized(longestName, name.Style.Size * 1.2f);

        face.ShowFace(avatar);
    }
}
