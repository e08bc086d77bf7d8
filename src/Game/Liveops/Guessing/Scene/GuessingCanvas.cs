namespace Kestrane.Ombrix;

/// <summary>The controls in front of the little theatre: the prizes so far, the progress, and the way home.</summary>
public abstract class GuessingCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "guessingInfoPopup", CONFIRM_POPUP_ID = "confirmPopup", LOSE_POPUP_ID = "losePopup";

    /// <summary>The colour of VIP games, which are played on the golden stage.</summary>
    internal const string VIP = "Vip";

    private const float GRAND_PRIZE = 420f, SEVERAL = 0.3f, ALONE = 0.56f;

    [SceneData] internal GuessingGame board = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;

    /// <summary>The prizes so far.</summary>
    [SceneData] internal Winnings winnings = null!;

    private bool isVip;

    /// <summary>The colour of the game's popups.</summary>
    protected string Dye => isVip ? VIP : OwnDye;
    protected abstract string OwnDye { get; }

    /// <summary>The text and the picture for what a wrong guess finds, and the text that offers another guess.</summary>
    protected abstract (string Words, string Picture, string Remedy) Loss { get; }

    /// <summary>Colours the stage. Call this before the animals appear.</summary>
    /// <param name="background">The stage's colour, as the server writes it.</param>
    public virtual void Dress(bool isVip, string background)
    {
        this.isVip = isVip;
        board.Dress(TheatreLook.Of(board.theatre.Look, isVip, background));
    }

    /// <param name="grand">The grand prize, which comes with the last level.</param>
    public abstract Task Render(IReadOnlyList<Rung> levels, IReadOnlyDictionary<string, object?> grand);

    /// <summary>Shows the next level as the current one.</summary>
    public abstract Task GoOn();

    /// <summary>Works like the back button, which asks the player first.</summary>
    public override void OnNavigation() => backButton.Click();

    /// <summary>Lets a prize fly to the prizes so far.</summary>
    /// <param name="from">The component on the stage from which it flies.</param>
    public async Task Take(Component from, IReadOnlyDictionary<string, object?> prize)
    {
        from.Hide();
        await winnings.Take(from, prize);
    }

    /// <summary>Celebrates that all guesses were right. Ends when the animation is over.</summary>
    public async Task Celebrate(IReadOnlyDictionary<string, object?> grand)
    {
        Image plate = this.Plate(GRAND_PRIZE).At(Spot.Middle).PopsIn();
        PrizePanel prizes = plate.PrizesInLines(GRAND_PRIZE * (grand.Count > 1 ? SEVERAL : ALONE), longest: 2).At(Spot.Middle);
        prizes.Render(grand).Forget("Showing the grand prize");
        board.theatre.Cheer();
        this.Shout("Grand prize!");
        await plate.BigJoy();
        await winnings.Take(plate, grand);
        plate.SceneObject.Destroy();
    }

    /// <summary>Ends when the player has closed the explanation.</summary>
    public async Task Explain(int levels, Action showOdds)
    {
        if (await popUps.FindAsync(INFO_POPUP_ID) is not GuessingInfoPopup popup)
            return;

        popup.Dye(Dye);
        popup.Render(levels, isVip);
        popup.WhileOpen(popup.OnOdds, showOdds);
        await Ask(popup);
    }

    /// <summary>True when the player goes home.</summary>
    /// <param name="isLoseItAll">The player would leave without prizes.</param>
    public async Task<bool> ConfirmLeaving(bool isLoseItAll)
    {
        if (await popUps.FindAsync(CONFIRM_POPUP_ID) is not GuessingConfirmPopup popup)
            return true;

        bool isLeaving = false;
        popup.Dye(Dye);
        popup.Render(isLoseItAll, winnings.Contents);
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
