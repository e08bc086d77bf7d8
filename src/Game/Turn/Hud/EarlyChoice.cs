namespace Kestrane.Ombrix;

/// <summary>
/// Remembers the last press on a tab, a badge or the bet while the character still walks, and carries it out as soon as possible. Another bridge,
/// a popup or a raid that comes first cancels that. A duel that waits for its start doesn't cancel a tab: the press postpones it.
/// </summary>
internal sealed class EarlyChoice : Component
{
    private const float PATIENCE = 8f;

    [SceneData] internal Router router = null!;

    private Interactable? awaited;
    private float secondsLeft;

    public override void Created()
    {
        base.Created();
        router.menuTabs.OnTabClickedNotInteractable.Add(Await);
        router.betButton.clickButton!.OnRefusedClick.Add(() => AwaitBadge(router.betButton));
        router.menuTabs.OnTabSelected.Add(Forget);
        router.buildButton.OnButtonDown.Add(Forget);
        router.buildButton.OnAutoPlayOn.Add(Forget);
    }

    /// <summary>
    /// A badge was pressed that takes no presses now, and shows that it has felt this one. Between turns something else is about to open, and
    /// during auto-play a press on a badge may only end that.
    /// </summary>
    public void AwaitBadge(Interactable badge)
    {
        if (router.board.IsBetweenTurns || router.buildButton.IsAutoPlayOn)
            return;

        badge.Beat();
        Await(badge);
    }

    public override void Update(float deltaTime)
    {
        if (awaited is not { } choice)
            return;

        secondsLeft -= deltaTime;
        var tab = choice as MenuTab;
        Button button = choice.clickButton!;
        if (secondsLeft <= 0f || router.IsAway || IsCancelledByPopup(tab))
            Forget();
        else if (tab?.IsInteractable ?? button.IsInteractable)
        {
            Forget();
            if (!Host.Input.CanPress(button))
                return;

            if (tab != null)
                tab.Select(dummyClick: true);
            else
                button.Click();
        }
    }

    // Within Update, its closure would take memory in every frame, also when nothing is awaited.
    private bool IsCancelledByPopup(MenuTab? tab) => router.popUps.OpenPopups.Any(popup => tab == null || popup is not DuelForceCeremonyPopup);

    private void Await(Interactable choice) => (awaited, secondsLeft) = (choice, PATIENCE);

    private void Forget() => awaited = null;
}
