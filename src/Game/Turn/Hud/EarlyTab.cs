namespace Kestrane.Ombrix;

/// <summary>
/// Remembers a press on a tab while the character still walks, and opens the tab as soon as possible. Another bridge, a popup or a raid
/// that comes first cancels that. A duel that waits for its start doesn't: the press postpones it.
/// </summary>
internal sealed class EarlyTab : Component
{
    private const float PATIENCE = 8f;

    [SceneData] internal Router router = null!;

    private MenuTab? awaited;
    private float secondsLeft;

    public override void Created()
    {
        base.Created();
        router.menuTabs.OnTabClickedNotInteractable.Add(tab => (awaited, secondsLeft) = (tab, PATIENCE));
        router.menuTabs.OnTabSelected.Add(Forget);
        router.buildButton.OnButtonDown.Add(Forget);
    }

    public override void Update(float deltaTime)
    {
        if (awaited is not { } tab)
            return;

        secondsLeft -= deltaTime;
        if (secondsLeft <= 0f || router.IsAway || router.popUps.OpenPopups.Any(popup => popup is not DuelForceCeremonyPopup))
            Forget();
        else if (tab.IsInteractable)
        {
            Forget();
            tab.Select(dummyClick: true);
        }
    }

    private void Forget() => awaited = null;
}
