using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A visit to the treasure board. The player digs as long as they have tools, and keeps everything that was found. Each place is reported to
/// the server while the animation still plays.
/// </summary>
internal sealed partial class FortuneChaseManager(
    EventFrame frame, FortuneChaseEventsManager manager, Characters characters, TreasureLook look)
    : SceneVisit<FortuneChaseCanvas>(frame)
{
    private const string INFO_POPUP_ID = "treasureInfoPopup";
    private const float GRACE_SECONDS = 0.5f;

    private FortuneChase run = null!;
    private Tolvik.GuessingGame game = null!;
    private FortuneChaseBoardState state = null!;
    private bool isNew, isWon, isInDoubt, isTelling;

    public override string SceneId => look.SceneId;

    /// <summary>The event's pictures, and those of the board.</summary>
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => [.. game?.Config.images ?? [], .. manager.Images ?? []];

    protected override bool CanPlayOn => Tools >= Price;

    private Player Player => Frame.Player;
    private long Tools => Player.GetCurrency(manager.Terms.Currency);

    /// <summary>The price for digging at one place on this level.</summary>
    private long Price => game.CurrentLevel.retry_with_vc.GetValueOrDefault(manager.Terms.Currency);
    private string? Table => game.Config.vcmultipliers_id;

    /// <summary>Returns whether the player has already been at the board in this run.</summary>
    public bool IsKnown(FortuneChase found) => Frame.Preferences.GetText(found.GameType) == found.UninqueId;

    /// <summary>Ends when the player is back, or the scene couldn't be opened.</summary>
    public async Task Visit()
    {
        run = manager.Event!;
        (isWon, isInDoubt, isTelling) = (false, false, false);
        await Stay();
    }

    protected override async Task Arrive()
    {
        string ticket = run.Config.minigame_id;
        game = new Tolvik.GuessingGame(Frame.Client, await Frame.Client.CreateMinigame(ticket), ticket, Frame.Catalog);
        game.OnUpdatePrizeFailed += problem => Report("update_prize_failed", [("error", problem)]);
        await game.FillMatch();
        Follow(game);
        await game.GetNextTurn();

        isNew = !IsKnown(run);
        state = new FortuneChaseBoardState(
            Frame.Preferences, manager.Terms.StateId, isNew, game.CurrentLevelIndex, game.RetryCount, game.CurrentLevel.choices.Count);
        Frame.Preferences.SetText(run.GameType, run.UninqueId);
        Canvas.OnDig.Add(place => Dig(place).Forget("Looking for a treasure"));
        Canvas.OnInfo.Add(() => Explain().Forget("Explaining the treasures"));
        await FetchPictures();
        Canvas.board.Dress(WebColors.Read(game.Config.background_color), await LoadGround("BG_Blur"), await LoadGround("Transition"));
        await Canvas.board.Open(characters.FindPlayingModel(Player));
        Canvas.board.Render(await DrawField(isNew: false), state.SelectedXs.Select(ReadPlace));
        Canvas.Render(
            [.. game.Config.levels.Select(level => Describe(game.FindPrize(level)))], Describe(game.GrandPrize), game.CurrentLevelIndex, Tools);
        EndWith(run.EndDate, look.Dye, "chestGold");
        manager.ShowCurrencyAt(Canvas.CurrencyCounter);
    }

    protected override void Begin() => Welcome().Forget("Beginning a visit to buried treasures");

    protected override async Task Return(string reason)
    {
        manager.ShowCurrencyAt(null);
        Report("world_close");
        IReadOnlyList<CatalogItem> won = isWon ? [.. game.NextBank.SkipLast(1)] : game.CurrentBank;
        if (!isWon)
            await Close();
        if (isInDoubt)
        {
            // The server knows the prizes, and pays them at the next login at the latest.
            await Frame.Router.TakeOverBalances(Player);
            await manager.Renew();
            return;
        }

        try
        {
            if (won.Count > 0)
                await Frame.Prizes.GrantPrizes(
                    won, Table, RewardGainSource.FortuneChase, source: FortuneChaseEventsManager.TABLE, sourceId: game.Config.id);
        }
        finally
        {
            // After a full board the grand prize is still to come, so the balances are checked later.
            if (!isWon)
                await Frame.Prizes.CheckBank(BankAtStart);
        }
    }

    private async Task Close()
    {
        try
        {
            Task closing = game.Quit(isCompleted: false);
            await Frame.Router.popUps.WithLoader(() => closing, GRACE_SECONDS);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isInDoubt = true;
            Frame.Host.Report($"Closing {look.Board}", failure);
        }
    }

    private async Task Welcome()
    {
        if (isNew && (!run.IsConsecutive || run.ChainIndex == 1))
            await Explain();
        Report("world_opened");
        Report("mission_started");
        Canvas.Lock(false);
        await TellIfEmpty(isOnArrival: true);
    }

    private async Task Explain()
    {
        Report("info_popup_popped");
        PopUp note = await Canvas.popUps.FindOrThrow<PopUp>(INFO_POPUP_ID);
        note.Dye(look.Dye);
        await note.Render(
            [.. game.Config.images, new() { ["id"] = "popup_image", ["image_address"] = look.Tool }], look.Goal, buttonText: null, timer: null);
        await Canvas.Ask(note);
        Report("info_popup_closed");
    }

    /// <summary>Offers more tools when the player has too few. After that the player can stay and look around, or leave.</summary>
    private async Task TellIfEmpty(bool isOnArrival = false)
    {
        if (CanPlayOn || isTelling || HasEnded || Canvas.WantsToLeave)
            return;

        isTelling = true;
        try
        {
            Report("Insufficient_shovels_popup_opened", [("source", "auto")]);
            manager.TellShortage(manager.Terms.Empty, Price, isOnArrival);
            await Frame.Router.popUps.WaitForChain(manager.Terms.Empty);
            bool isStaying = CanPlayOn || HasEnded || await Canvas.TellEmpty(look.Dye, look.Tool, run.SourceOfTools);
            Report("Insufficient_shovels_popup_closed", [("action_taken", CanPlayOn ? "purchase" : "x_button"), ("source", "auto")]);
            if (!isStaying)
                await Leave("outOfTools");
        }
        finally
        {
            isTelling = false;
        }
    }

    private Dictionary<string, object?> Describe(CatalogItem prize) => prize.ResolvePrizes(Table, Player.GetLevel(), 1);

    private static int ReadPlace(string id) => int.Parse(id, CultureInfo.InvariantCulture) - 1;
}
