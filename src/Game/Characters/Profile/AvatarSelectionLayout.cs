using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

[Asset("avatar_selection_popup")]
internal sealed class AvatarSelectionLayout : PopupLayout<AvatarSelectionPopup>
{
    private const float WIDTH = 792f, FACE_SIZE = 340f, DISTANCE = 244f, NAME_WIDTH = 600f;
    private static readonly Color warning = new(206, 52, 44);

    protected override void Build(Rect panel, AvatarSelectionPopup popup)
    {
        panel.Ribbon("Who are you?");
        AddFaces(panel, popup);

        popup.nameInput = panel.Input("My name", Look.Strong with { Size = 60f }).Sized(NAME_WIDTH, 124f).Background("input");
        panel.Text("3 to 12 letters and numbers", Look.Small);
        AddButton(panel, popup);
        popup.genericErrorPopup = panel.Add(new MistakeLayout()).At(Spot.Bottom, y: 204f).PopsIn().Hidden();

        (popup.introAnimationStartDelayInSeconds, popup.introAnimationAvatarChangeIntervalInSeconds) = (0.4f, 0.08f);
    }

    private static void AddFaces(Rect panel, AvatarSelectionPopup popup)
    {
        Rect window = panel.Area().Sized(WIDTH, FACE_SIZE + 24f);
        Rect glass = window.Area().Fill(new(Left: -40f, Right: -40f));
        glass.With<Mask>();
        Rect row = glass.Area().Sized(DISTANCE * 2f + FACE_SIZE, FACE_SIZE).At(Spot.Middle);
        Card AddFace(float x) => row.Face(FACE_SIZE).At(Spot.Middle, x);
        (popup.nextAvatarCardLeft, popup.nextAvatarCardRight) = (AddFace(-DISTANCE), AddFace(DISTANCE));
        popup.currentAvatarCard = AddFace(0f);

        FaceRow faces = row.With<FaceRow>();
        (faces.distance, faces.faces) = (DISTANCE, [popup.nextAvatarCardLeft, popup.currentAvatarCard, popup.nextAvatarCardRight]);
        UIScroller scroller = popup.scroller = row.With<UIScroller>();
        (scroller.rectTransform, scroller.defaultIndex, scroller.animationDoneDelayInSeconds) = (row, 1, 0f);
        scroller.points = [new(DISTANCE, 0f), default, new(-DISTANCE, 0f)];
        scroller.uiScrollerAnimationStateSettings =
        [
            new(UIScrollerState.SelectAvatarAndNamePopupArrow) { MovementTimeInSeconds = 0.22f, AnimationCurve = Curve.Smooth },
            new(UIScrollerState.TutorialFinish) { MovementTimeInSeconds = 0.35f, AnimationCurve = Curve.OutBack },
        ];

        popup.arrowLeft = window.RoundButton(Look.Back, 96f).At(Spot.Left, -34f);
        popup.arrowRight = window.RoundButton(Look.Next, 96f).At(Spot.Right, -34f);
    }

    private static void AddButton(Rect panel, AvatarSelectionPopup popup)
    {
        Button button = panel.MainButton("", Look.Green);
        popup.buy = button.With<BaseButton>();
        popup.buy.clickButton = button;
        Image face = button.SceneObject.Get<Image>()!;
        Label words = button.Text("That's me", Look.Green.Text);
        popup.confirmText = words;
        popup.buy.OnLock.Add(() => (face.Picture, words.Style) = (face.Host.Assets.GetPicture("buttonGrey"), Look.Green.DisabledText));
        popup.buy.OnUnlock.Add(() => (face.Picture, words.Style) = (face.Host.Assets.GetPicture("buttonGreen"), Look.Green.Text));

        popup.virtualCostPanel = button.Area().At(Spot.Middle, y: 8f).Row().With<PrizePanel>();
        popup.virtualCostPanel.items =
            [new() { id = GEMS, template = new PriceLayout(GEMS, popup.buy) }, new() { id = COINS, template = new PriceLayout(COINS, popup.buy) }];
    }

    private sealed class PriceLayout(string currency, BaseButton buy) : CanvasLayout<PrizeCard>
    {
        protected override void Build(Rect root, PrizeCard price)
        {
            Rect row = root.Row(gap: 12f);
            row.Image(currency).Sized(76f, 76f);
            Label amount = row.Text("", Look.Green.Text);
            price.card = row.With<Card>();
            price.card.txt = amount.With<TextHolder>();
            (price.card.txt.textEl, price.card.txt.useToKMB) = (amount, true);

            void Paint() => amount.Style = buy.IsLocked ? Look.Green.DisabledText : Look.Green.Text;
            buy.OnLock.Add(Paint);
            buy.OnUnlock.Add(Paint);
            Paint();
        }
    }

    /// <summary>Says what is wrong with the name, above its field.</summary>
    private sealed class MistakeLayout : CanvasLayout<TextPopup>
    {
        protected override void Build(Rect root, TextPopup message)
        {
            Rect plate = root.Row(gap: 16f, padding: new(28f, 14f, 36f, 20f)).Background("tooltip");
            plate.Image("warning").Sized(64f, 64f);
            message.text = plate.Text("", Look.Strong with { Color = warning });
            message.closeDelay = 2.4f;
            message.OnOpen.Add(message.Beat);
            message.OnClose.Add(() => message.PopOut());
        }
    }
}
