namespace Kestrane.Ombrix;

public sealed class NamePlate : Component
{
    [SceneData] internal Card face = null!;
    [SceneData] internal Label name = null!;
    [SceneData] internal Label? line;

    /// <summary>Longer names are drawn smaller, and then cut off. 0 leaves this to the layout.</summary>
    [SceneData] internal float longestName;

    /// <summary>The player's unescaped name, and the name or web address of their picture.</summary>
    internal (string Name, string? Avatar) Owner { get; private set; } = ("", null);

    /// <param name="avatar">A picture's name or web address.</param>
    public void Render(string playerName, string about, string? avatar)
    {
        Owner = (playerName, avatar);
        name.Text = Label.Escape(playerName);
        line?.Text = about;
        name.IsOneLine = true;
        name.Sized();
        if (longestName > 0f && name.Rect.Size.X > longestName)
            name.Sized(longestName, name.Style.Size * 1.2f);

        face.ShowFace(avatar);
    }
}
