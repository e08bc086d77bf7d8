namespace Kestrane.Ombrix;

/// <summary>All that can be pressed and read before the little theatre: what is won already, how far it is, and the way home.</summary>
public abstract class GuessingCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "guessingInfoPopup", CONFIRM_POPUP_ID = "confirmPopup", LOSE_POPUP_ID = "losePopup";

    /// <summary>The colour of games that are played on the golden stage.</summary>
    internal const string VIP = "Vip";

    private const float GRAND_PRIZE = 420f, SEVERAL = 0.3f, ALONE = 0.56f;

    [SceneData] internal GuessingGame board = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;

    /// <summary>What is the player's already, whatever comes.</summary>
    [SceneData] internal Winnings winnings = null!;

    private bool isVip;

    /// <summary>The colour of its popups.</summary>
    protected string Dye => isVip ? VIP : OwnDye;
    protected abstract string OwnDye { get; }

    /// <summary>What a wrong guess finds, and what the player can do about it.</summary>
    protected abstract (string Words, string Picture, string Remedy) Loss { get; }

    /// <summary>Before anybody comes onto the stage.</summary>
    /// <param name="background">The stage's colour, as the server writes it.</param>
    public virtual void Dress(bool isVip, string background)
    {
        this.isVip = isVip;
        board.Dress(TheatreLook.Of(board.theatre.Look, isVip, background));
    }

    /// <summary>A look at the whole way.</summary>
    /// <param name="levels">What each right guess brings.</param>
    /// <param name="grand">Comes with the last one.</param>
    public abstract Task Render(IReadOnlyList<IReadOnlyDictionary<string, object?>> levels, IReadOnlyDictionary<string, object?> grand);

    /// <summary>One guess further on the way.</summary>
    public abstract Task GoOn();

    /// <summary>As if the button had been pressed, which asks first.</summary>
    public override void OnNavigation() => backButton.Click();

    /// <summary>The prize flies to what is won already.</summary>
    /// <param name="from">Something on the stage.</param>
    public async Task Take(Component from, IReadOnlyDictionary<string, object?> prize)
    {
        from.Hide();
        await winnings.Take(from, prize);
    }

    /// <summary>All guesses were right. Ends when everybody has been glad about it.</summary>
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

    /// <summary>Ends when the player has closed it.</summary>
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
    /// <param name="isLoseItAll">And leaves everything there.</param>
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
