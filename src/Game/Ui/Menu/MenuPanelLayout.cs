using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

internal sealed class MenuPanelLayout : CanvasLayout<MenuPanel>
{
    private const float WIDTH = 680f;
    private const float AVATAR_SIZE = 168f;

    /// <summary>The place beside the avatar.</summary>
    private const float WORDS_WIDTH = 400f;

    private static readonly (string Id, string Picture, string Text, NotificationItem? News)[] people =
    [
        ("Friends", "friends", "Friends", NotificationItem.Invite), ("Inbox", "inbox", "Post", NotificationItem.Inbox),
        ("News", "news", "News", null), ("Leaderboard", "leaderboard", "Ranking", null),
    ];

    protected override void Build(Rect root, MenuPanel panel)
    {
        Rect board = root.Column(gap: 20f, padding: new(40f, 44f, 40f, 52f)).Sized(WIDTH).Background("panel");

        Rect head = board.Row(gap: 28f);
        panel.playerAvatar = head.Face(AVATAR_SIZE);
        panel.playerAvatar.SetImage(root.Host.Assets.GetPicture("fox"));
        panel.playerAvatar.clickButton = panel.playerAvatar.With<Button>();
        panel.playerAvatar.OnClick.Add(root.Sound("tap").Play);
        panel.playerAvatar.Image("dot").Sized(64f, 64f).At(Spot.BottomRight).Image("pencil").Sized(42f, 42f).At(Spot.Middle);
        Rect who = head.Column(gap: 8f, align: Spot.Left).Grow();
        panel.playerName = who.Text("", Look.Strong with { Size = 50f });
        Label companion = who.Text("", Look.Small with { Align = Spot.Left }).Sized(WORDS_WIDTH);
        companion.IsOneLine = true;
        Rect chips = who.Row(gap: 12f);
        (_, panel.starsCountText) = Chip(chips, "star");
        (Image character, panel.characterCountText) = Chip(chips, "characters");
        panel.playerCard = character.With<Card>();
        (panel.playerCard.image, panel.playerCard.txt) = (character, companion.With<TextHolder>());
        (panel.playerCard.txt.textEl, panel.playerCard.txt.template) = (companion, "builds with {0}");

        Rect island = board.Row(gap: 20f, padding: new(24f, 14f, 24f, 22f)).Background("cardGreen");
        panel.currentLevelImage = island.Image("island").Sized(96f, 96f);
        panel.levelName = island.Area().Grow().Text("", Look.Number).At(Spot.Left);
        panel.levelCountText = island.Text("", Look.Number);
        Button toMap = island.With<Button>();
        toMap.OnClick.Add(root.Sound("tap").Play);
        toMap.OnClick.Add(() => panel.OnBaseButtonClick.Raise("Map", 1));

        Rect village = board.Row(gap: 14f);
        foreach ((string id, string picture, string text, NotificationItem? news) in people)
        {
            BaseButton entry = village.Tile(id, picture, text);
            panel.myButtons.Add(entry);
            if (news is { } item)
                panel.badges[item] = entry.Add(new BadgeLayout("!")).At(Spot.TopRight, -10f, -12f);
        }

        panel.myButtons.Add(board.Entry("Invite", "invite", "Bring a friend"));
        panel.myButtons.Add(board.Entry("Map", "map", "Map"));
        panel.myButtons.Add(board.Entry("Settings", "settings", "Settings"));
        panel.facebookButton = board.Entry("Facebook", "key", "Connect an account");
        panel.myButtons.Add(panel.facebookButton);
        panel.connectedToFacebook = board.Text("Connected with your account", Look.Small);
        panel.myButtons.Add(board.Entry("Quit", "door", "Quit"));
        panel.disabledInLiteModeElements.AddRange(panel.myButtons.Where(button => button.id is "Leaderboard" or "Invite"));
    }

    private static (Image Picture, Label Text) Chip(Rect row, string picture)
    {
        Rect chip = row.Row(gap: 10f, padding: new(12f, 4f, 22f, 8f)).Background("chip");
        Image image = chip.Image(picture).Sized(48f, 48f);
        image.KeepsAspect = true;
        return (image, chip.Text("", Look.Caption));
    }
}
