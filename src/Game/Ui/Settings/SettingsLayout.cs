using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

[Asset("settingsPopup")]
internal sealed class SettingsLayout : PopupLayout<PopUp>
{
    private const float WIDTH = 780f;
    private const float GAP = 8f;

    /// <summary>The height that fits into the smallest window.</summary>
    private const float MOST_HEIGHT = 1560f;

    private static readonly (string Id, string Text)[] pages =
        [("PrivacyPolicy", "Privacy"), ("TermsAndCondition", "Terms"), ("DeleteAccount", "Delete account")];

    protected override void Build(Rect panel, PopUp popup)
    {
        SettingsMenu menu = popup.With<SettingsMenu>();
        panel.Ribbon("Settings");

        Rect rows = panel.ScrollUpTo(WIDTH, MOST_HEIGHT).Column(gap: 28f);
        menu.liteModeButton = Add(menu, rows.MainButton("Play on without energy", Look.Green).Sized(WIDTH), "LiteMode");

        Rect switches = rows.Column(gap: GAP).Sized(WIDTH);
        ToggleButton vibration = switches.Switch("Vibration", "vibration", "Vibration");
        ToggleButton reminders = switches.Switch("GeneralNotification", "bell", "Reminders");
        (menu.vibrationSwitch, menu.reminderSwitch) = (vibration, reminders);
        menu.volume = switches.SliderRow("sound", "Volume");
        menu.myButtons.AddRange(
        [
            switches.Switch("Music", "music", "Music and sea"),
            switches.Switch("FX", "effects", "Sounds"),
            vibration,
            reminders,
            switches.Switch("AttackStealNotification", "bomb", "News of raids"),
            switches.Switch(FullScreen.PREF_KEY, "fullScreen", "Full screen", isOnAtFirst: false)
        ]);

        Rect buttons = rows.Grid(columns: 2, gap: GAP);
        BaseButton Wide(string id, string text, ButtonStyle style) => Add(menu, buttons.SmallButton(text, style, (WIDTH - GAP) / 2f), id);
        Wide("ContactUs", "Help", Look.Blue);
        Wide("ResponsibleGaming", "Play safely", Look.Blue);
        menu.consentButton = Wide("ads_consent", "Your data", Look.Blue);
        menu.withdrawButton = Wide("WithdrawFromPurchase", "Undo a purchase", Look.Blue);
        menu.passphraseButton = Wide("Passphrase", "New passphrase", Look.Blue);
        menu.logOutButton = Wide("LogOut", "Sign out", Look.Grey);

        Rect links = rows.Row(gap: 28f);
        foreach ((string id, string text) in pages)
            Add(menu, Link(links, text), id);

        menu.facebookLike = Add(menu, Link(links, "Facebook"), "Facebook");
        menu.instagramLike = Add(menu, Link(links, "Instagram"), "Instagram");
        menu.playerId = rows.Text("", Look.Small);
    }

    private static Button Link(Rect row, string text)
    {
        Rect place = row.Row(padding: new(0f, 16f, 0f, 16f));
        place.Text($"<u>{text}</u>", Look.Small);
        return place.With<Button>();
    }

    private static BaseButton Add(SettingsMenu menu, Button button, string id)
    {
        BaseButton named = button.With<BaseButton>();
        named.id = id;
        named.clickButton = button;
        menu.myButtons.Add(named);
        return named;
    }
}
