namespace Kestrane.Ombrix;

/// <summary>All that can be pressed and read before the little theatre: what is won already, how far it is, and the way home.</summary>
public abstract class GuessingCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "guessingInfoPopup", CONFIRM_POPUP_ID = "confirmPopup", LOSE_POPUP_ID = "losePopup";

    private const float GRAND_PRIZE = 420f;

    [SceneData] internal GuessingGame board = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;

    /// <summary>What is the player's already, whatever comes, by currency.</summary>
    [SceneData] internal Dictionary<string, Counter> bank = [];

    /// <summary>The game's colour.</summary>
    protected abstract string Dye { get; }

    /// <summary>What a wrong guess finds, and what the player can do about it.</summary>
    protected abstract (string Words, string Picture, string Remedy) Loss { get; }

    /// <summary>A look at the whole way.</summary>
    /// <param name="levels">What each right guess brings.</param>
    /// <param name="grand">Comes with the last one.</param>
    public abstract Task Render(IReadOnlyList<GuessedPrize> levels, GuessedPrize grand);

    /// <summary>One guess further on the way.</summary>
    public abstract Task GoOn();

    /// <summary>As if the button had been pressed, which asks first.</summary>
    public override void OnNavigation() => backButton.Click();

    /// <summary>The prize flies to what is won already.</summary>
    /// <param name="from">Something on the stage.</param>
    public async Task Take(Component from, GuessedPrize prize)
    {
        if (!bank.TryGetValue(prize.Picture, out Counter? counter))
            return;

        from.Hide();
        await from.MiddleJoy(prize.Code, prize.Amount, counter);
    }

    /// <summary>All guesses were right. Ends when everybody has been glad about it.</summary>
    public async Task Celebrate(GuessedPrize grand)
    {
        Image plate = this.Plate(GRAND_PRIZE).At(Spot.Middle).PopsIn();
        plate.Image(grand.Picture).Sized(GRAND_PRIZE * 0.62f, GRAND_PRIZE * 0.62f).At(Spot.Middle, y: 20f);
        plate.Text(grand.Text, Look.BigNumber).At(Spot.Bottom, y: 6f);
        board.theatre.Cheer();
        this.Shout("Grand prize!");
        await plate.BigJoy();
        if (bank.TryGetValue(grand.Picture, out Counter? counter))
            await plate.MiddleJoy(grand.Code, grand.Amount, counter);
        plate.SceneObject.Destroy();
    }

    /// <summary>Ends when the player has closed it.</summary>
    public async Task Explain(int levels, Action showOdds)
    {
        if (await popUps.FindAsync(INFO_POPUP_ID) is not GuessingInfoPopup popup)
            return;

        popup.Dye(Dye);
        popup.Render(levels);
        popup.WhileOpen(popup.OnOdds, showOdds);
        await Ask(popup);
    }

    /// <summary>True when the player goes home.</summary>
    /// <param name="isLoseItAll">And leaves everything there.</param>
    public async Task<bool> ConfirmLeaving(bool isLoseItAll)
    {
        if (await popUps.FindAsync(CONFIRM_POPUP_ID) is not GuessingConfirmPopup popup)
            return true;

        bool isLeaving = false;
        popup.Dye(Dye);
        popup.Render(isLoseItAll, bank.ToDictionary(counter => counter.Key, counter => (long)counter.Value.Value));
        popup.WhileOpen(popup.OnActionButtonClicked, () => isLeaving = true);
        await Ask(popup);
        return isLeaving;
    }

    public async Task<LosePopup?> FindLosePopup()
    {
        if (await popUps.FindAsync(LOSE_POPUP_ID) is not LosePopup popup)
            return null;

        popup.Dye(Dye);
        popup.Render(Loss.Words, Loss.Picture, Loss.Remedy);
        return popup;
    }
}
