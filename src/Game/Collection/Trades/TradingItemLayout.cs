/*
 * Builds a friend's row and ties the scene events of TradingItem to its two buttons, one for
 * asking and one for sending. Each handler calls Tell, which shows one button, hides the other and
 * sets its text.
 */
using Trading = Kestrane.Tolvik.Trading;

namespace Kestrane.Ombrix;

/// <summary>A friend with one button, whose text says what it does, or why it is disabled.</summary>
internal sealed class TradingItemLayout : CanvasLayout<TradingItem>
{
    protected override void Build(Rect root, TradingItem row)
    {
        // The order matters, because the buttons are taken by index below: ask first, then send.
        // The container compares the same ids when a button is pressed.
        root.Entry(row, Trading.TRADE_TYPE_ASK, Trading.TRADE_TYPE_SEND);
        row.avatarButton = row.avatarCard!.With<Button>();
        row.subText!.Image("star").Sized(36f, 36f).At(Spot.Right, -42f, 2f);
        (BaseButton ask, BaseButton send) = (row.buttons[0], row.buttons[1]);
        SoundSource gone = root.Sound("whoosh");
        // The sound belongs to the press alone. A row rendered with an open trade raises a
        // different event and stays silent.
        row.OnSendRequestSending.Add(gone.Play);
        row.OnAskRequestSending.Add(gone.Play);

        row.OnUserAskable.Add(() => Tell(ask, "Ask", canBePressed: true));
        row.OnUserNotAskable.Add(() => Tell(ask, "Asked"));
        row.OnAskRequestSending.Add(() => Tell(ask, "Asked"));
        row.OnUserSendable.Add(() => Tell(send, "Send", canBePressed: true));
        row.OnUserNotSendable.Add(() => Tell(send, "Sent"));
        row.OnSendRequestSending.Add(() => Tell(send, "Sent"));
        row.OnNeedMoreThanOne.Add(() => Tell(send, "Last one"));
        row.OnCardZero.Add(() => Tell(send, "None left"));
        row.OnSendTradeLimitReached.Add(() => Tell(send, "Tomorrow"));

        // A button is disabled unless the caller says otherwise, so only "Ask" and "Send" can be
        // pressed.
        void Tell(BaseButton shown, string words, bool canBePressed = false)
        {
            foreach (BaseButton each in row.buttons)
                each.SceneObject.SetActive(each == shown);
            shown.clickButton!.Label!.Text = words;
            shown.SetInteractable(canBePressed);
        }
    }
}
