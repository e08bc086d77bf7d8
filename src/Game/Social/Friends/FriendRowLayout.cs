namespace Kestrane.Ombrix;

/// <summary>A row with another player's face, name, last activity, and stars.</summary>
/// <param name="isFriend">False for a suggestion, which has buttons to add or hide the player.</param>
internal sealed class FriendRowLayout(bool isFriend) : CanvasLayout<FriendTabItem>
{
    private const float FACE_SIZE = 108f;

    /// <summary>The buttons take no press for the first moment, because it may be meant for the person who was in the row before.</summary>
    private const float SECONDS_TO_NOTICE = 0.5f;

    private static readonly Color online = new(92, 206, 92), away = new(196, 180, 160);

    protected override void Build(Rect root, FriendTabItem friend)
    {
        root.Sized(VillageTabs.ROW_WIDTH, VillageTabs.ROW_HEIGHT);
        Rect line = root.Row(gap: 20f, padding: new(22f, 6f, 20f, 14f)).Fill().Background("row");
        friend.avatarButton = line.With<Button>();
        friend.avatarButton.OnClick.Add(root.Sound("tap").Play);

        Card face = line.Face(FACE_SIZE);
        friend.avatarCard = face.image!;
        friend.defaultAvatar = friend.avatarCard.Picture;
        Image light = face.Image("dot").Sized(34f, 34f).At(Spot.BottomRight, 2f, 6f);
        friend.OnPerson.Add(light.SceneObject.SetActive);
        friend.OnPresence.Add(isOnline => light.Color = isOnline ? online : away);

        Rect words = line.Column(gap: 0f, align: Spot.Left).Grow();
        friend.headerText = words.Text("", Look.Strong);
        friend.headerText.IsOneLine = true;
        friend.subText = words.Text("", Look.Body with { Size = 34f });
        friend.subText.IsOneLine = true;

        line.Image("star").Sized(56f, 56f);
        friend.xpText = line.Text("", Look.Number);
        if (isFriend)
        {
            friend.newBadges.Add(face.Add(new BadgeLayout("!")).At(Spot.TopLeft, -12f, -8f));
            line.Image("buttonNext").Sized(84f, 84f);
            return;
        }

        AddAnswers(line, friend);
    }

    private static void AddAnswers(Rect line, FriendTabItem friend)
    {
        Rect choice = line.Row(gap: 20f);
        CanvasGroup presses = choice.With<CanvasGroup>();
        BaseButton add = choice.SmallButton("Add", Look.Green, 170f).Sized(170f, 92f).Named("invite");
        BaseButton hide = choice.RoundButton(Look.Cross, 72f).Named("hide");
        friend.buttons.AddRange([add, hide]);

        // The row leads to the person. A second tap on the button's place doesn't.
        Label answer = line.Text("", Look.Strong with { Size = 40f }).Sized(280f, 92f).PopsIn().Hidden();
        answer.With<Button>();

        // The list is filled again whenever a suggestion is answered. The answer stays visible until this row gets another entry.
        object? answered = null;
        string? shown = null;
        Tween? noticing = null;
        add.OnClick.Add(() => Answer("Asked!"));
        hide.OnClick.Add(() => Answer("Hidden"));
        friend.OnErrorOccured.Add(() => Answer("Post box full"));
        friend.OnTabItemReused.Add(() =>
        {
            if (shown != null && shown != friend.Id)
            {
                noticing?.Stop();
                noticing = choice.Animate(SECONDS_TO_NOTICE, t => presses.IsInteractable = t >= 1f, Curve.Linear);
            }
            shown = friend.Id;
            ShowButtons(answered == null || friend.Entry != answered);
        });

        void Answer(string text)
        {
            answered = friend.Entry;
            answer.Text = text;
            ShowButtons(isShown: false);
            answer.PopIn();
        }

        void ShowButtons(bool isShown)
        {
            choice.SceneObject.SetActive(isShown);
            answer.SceneObject.SetActive(!isShown);
        }
    }
}
