using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The views of boosters on the board: stickers, popups, their arrival, and the glow while they work.</summary>
internal sealed class GameBoosterView
{
    private const string ISLANDBOOMPAGE_ID = "IslandBoom_IslandPage";

    private readonly Router router;
    private readonly StickerContainer container;
    private readonly BoosterGlow glow;
    private readonly List<BoosterPackItem> stickers;

    public GameBoosterView(Router router)
    {
        this.router = router;
        container = router.Put(Place.Boosters, "gameBoosterContainer", new BoosterStickersLayout());
        container.Adopt(
            router.Put(Place.IslandRight1, ISLANDBOOMPAGE_ID, new BoosterPackItemLayout(BoosterIds.IslandBoom, ISLANDBOOMPAGE_ID)));
        container.Show();
        container.OnStickerClick += (id, _, _) => OnStickerClicked.Raise(FindBooster(id));
        stickers = [.. container.GetStickers().Cast<BoosterPackItem>()];

        // A single countdown for each booster is enough.
        foreach (BoosterPackItem sticker in stickers.Where(sticker => sticker.Id != ISLANDBOOMPAGE_ID))
            sticker.OnEnded += ended => OnTimerFinished.Raise(ended.Id);

        Rect page = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.canvasGroup!.Rect;
        glow = page.Add(new BoosterGlowLayout()).Hidden();
        glow.Transform.SiblingIndex = 0;
    }

    /// <summary>Raised with the booster's name.</summary>
    public event Action<string>? OnTimerFinished, OnStickerClicked;

    public void SetInteractable(bool isInteractable)
    {
        container.TriggerInteractable(isInteractable);
        router.Find<GaeBar>("gaeBar")?.BoosterInfoButton?.IsInteractable = isInteractable;
    }

    /// <param name="booster">See <see cref="GameBoosterDataWrapper.ConvertToDictionary"/>.</param>
    /// <param name="addedDuration">The seconds that the booster was extended by.</param>
    public void ShowBadges(Dictionary<string, object?> booster, int addedDuration)
    {
        var name = (string)booster["booster_name"]!;
        glow.Set(name, isWorking: true);
        foreach (BoosterPackItem sticker in stickers.Where(sticker => FindBooster(sticker.Id) == name))
        {
            sticker.internalTimer!.WholeSeconds = (int)booster["duration"]!;
            sticker.Render(new Dictionary<string, object?>(booster) { ["id"] = sticker.Id, ["show_timer"] = true });
            if (addedDuration > 0)
                sticker.ShowAmountReceived(addedDuration).Forget("Showing a booster's added time");
        }
    }

    public void RemoveBadges(string name)
    {
        glow.Set(name, isWorking: false);
        foreach (BoosterPackItem sticker in stickers.Where(sticker => FindBooster(sticker.Id) == name))
            sticker.Close();
    }

    /// <param name="worksOn">Null when the booster has nothing to work on at the moment.</param>
    public async Task OnBadgeClicked(string name, Dictionary<string, object?> booster, IGameBooster? worksOn)
    {
        if (await router.popUps.FindAsync(name) is not TimerPopup popup)
            return;

        await router.popUps.TryWithLoader(() => popup.Render(booster, worksOn?.IsUseful ?? true, worksOn?.Images));
        await router.popUps.Open(popup);
    }

    /// <summary>Ends when the new booster has arrived at its place.</summary>
    /// <param name="begun">The booster, when the server has started it.</param>
    /// <param name="images">The pictures of the ticket that brings it.</param>
    public Task ShowPrizeEffect(string name, Task<Dictionary<string, object?>> begun, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        return router.prizeGranter.Arrive(name, FindWords(), FindPlace(name), images);

        async Task<string> FindWords() => BoosterWords.Name(name, await begun) + "!";
    }

    private static string FindBooster(string stickerId) => stickerId == ISLANDBOOMPAGE_ID ? BoosterIds.IslandBoom : stickerId;

    private Component FindPlace(string name) => name switch
    {
        BoosterIds.BarBreaker => router.Find<GaeBar>("gaeBar") ?? (Component)stickers[0],
        BoosterIds.BetMania => router.betButton,
        _ => stickers.Find(sticker => sticker.Id == name)!,
    };
}
