namespace Kestrane.Ombrix;

/// <summary>The common layout of entries in lists of players and messages.</summary>
internal static class Entries
{
    private const float HEIGHT = 168f;
    private const float AVATAR_SIZE = 128f;

    /// <summary>Adds the face, two lines of text, and a button for each id.</summary>
    public static Rect Entry(this Rect root, TabItemBase entry, params IReadOnlyList<string> buttons)
    {
        root.Sized(height: HEIGHT);
        Rect row = root.Row(gap: 24f, padding: new(24f, 12f, 24f, 16f)).Fill().Background("row");

        Card face = row.Face(AVATAR_SIZE);
        entry.avatarCard = face.image!;
        entry.defaultAvatar = entry.avatarCard.Picture;
        entry.newBadges.Add(face.Add(new BadgeLayout("!")).At(Spot.TopLeft, -8f, -4f));

        Rect words = row.Column(gap: 4f, align: Spot.Left).Grow();
        entry.headerText = words.Text("", Look.Strong);
        entry.subText = words.Text("", Look.Small);

        foreach (string id in buttons)
        {
            BaseButton button = row.Area().With<BaseButton>();
            button.id = id;
            button.clickButton = button.SmallButton(id, Look.Green, 200f);
            entry.buttons.Add(button);
        }
        return row;
    }
}
