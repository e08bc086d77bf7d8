namespace Kestrane.Ombrix;

/// <summary>The honey pot over the last leaf: how much is saved in it, how much it holds, and what the player needs to open it.</summary>
public sealed class BankProgress : Component
{
    /// <summary>The size of the picture when the savings have only one currency.</summary>
    private const float PICTURE_SIZE = 96f;

    [SceneData] internal Rect saved = null!;
    [SceneData] internal fillAnimation bar = null!;
    [SceneData] internal Label limit = null!, hint = null!;

    /// <summary>Lists what the savings will bring.</summary>
    [SceneData] internal PrizeTooltip tooltip = null!;

    /// <summary>Counts down to the moment at which the savings are paid.</summary>
    [SceneData] internal Timer time = null!;

    /// <summary>Seconds in which the player can look at the pot before it is activated.</summary>
    [SceneData] internal float bankActivationDelay = 1f;

    /// <summary>Raised with the pot's state: full; locked without gold; locked before the last leaf; filling.</summary>
    public readonly SceneEvent OnFull = new(), OnPremiumLocked = new(), OnLocked = new(), OnActive = new();

    /// <summary>Raised when the last leaf has just grown: without gold, with gold, and with gold when the pot is full at once.</summary>
    public readonly SceneEvent OnActivateFree = new(), OnActivateBankInProgessPremiumUser = new(), OnActivateBankFullPremiumUser = new();

    private BankViewModel? shown;

    public void Render(BankViewModel bank)
    {
        foreach (Transform old in saved.Transform.Children.ToArray())
            old.SceneObject.Destroy();
        foreach ((string code, long amount) in bank.Saved)
        {
            saved.Image(code).Sized(PICTURE_SIZE / bank.Saved.Count, PICTURE_SIZE / bank.Saved.Count);
            saved.Text(Conversion.FormatNumber(amount), Look.BigNumber with { Size = Look.BigNumber.Size / bank.Saved.Count });
        }

        limit.Text = bank.IsFull ? "Full!" : $"Grows to {Conversion.FormatNumber(bank.BankTotal)}";
        bar.Set(bank.Amount, bank.BankTotal);
        tooltip.Render(new() { ["prizes"] = bank.Saved.ToDictionary(payout => payout.Key, payout => (object?)payout.Value) });
        shown = bank;
        if (SceneObject.IsActiveInScene)
            ShowState(bank);
    }

    public override void Enabled()
    {
        base.Enabled();
        if (shown != null)
            ShowState(shown);
    }

    /// <summary>Unlocks the pot when the player goes gold before the last leaf has grown.</summary>
    public void TurnGolden()
    {
        shown = shown! with { IsPremiumLocked = false, ShouldShowBankActivation = false };
        ShowState(shown);
    }

    private void ShowState(BankViewModel bank)
    {
        (bank.IsPremiumLocked ? OnPremiumLocked : bank.IsFull ? OnFull : bank.IsLocked ? OnLocked : OnActive).Raise();
        if (bank.ShouldShowBankActivation)
            Activate(bank).Forget("Showing that the honey pot fills");
    }

    private async Task Activate(BankViewModel bank)
    {
        // The activation is shown once, not again when the player comes back to the page.
        shown = bank with { ShouldShowBankActivation = false };
        await Clock.GameDelay(bankActivationDelay, UntilDestroyed);
        (bank.IsPremiumLocked ? OnActivateFree : bank.IsFull ? OnActivateBankFullPremiumUser : OnActivateBankInProgessPremiumUser).Raise();
    }
}

/// <summary>The savings beyond the last leaf.</summary>
/// <param name="BankTotal">The limit of the savings.</param>
/// <param name="Saved">The savings by currency.</param>
/// <param name="IsLocked">The last leaf hasn't grown yet.</param>
/// <param name="IsPremiumLocked">Only gold opens the pot, and the player hasn't gone gold.</param>
/// <param name="ShouldShowBankActivation">The last leaf has just grown.</param>
public sealed record BankViewModel(
    long BankTotal, IReadOnlyDictionary<string, long> Saved, bool IsLocked, bool IsPremiumLocked, bool ShouldShowBankActivation = false)
{
    public long Amount => Saved.Values.Sum();
    public bool IsFull => Amount >= BankTotal;
}

internal sealed class BankProgressLayout : CanvasLayout<BankProgress>
{
    private const float WIDTH = 760f, HEIGHT = 330f, POT = 340f;

    protected override void Build(Rect root, BankProgress bank)
    {
        root.Sized(WIDTH, HEIGHT);
        Image light = root.Image("rays").Sized(980f, 980f).At(Spot.Middle).Turns();
        light.Color = new Color(Look.Gold, 0.5f);
        root.Image("cardGold").Fill();
        Image pot = root.Image("honey").Sized(POT, POT).At(Spot.Left, -40f, 36f).PictureId("honey_pot");
        bank.tooltip = pot.With<PrizeTooltip>();
        Image padlock = pot.Image("lock").Sized(120f, 120f).At(Spot.BottomRight, 30f, 20f).PopsIn().Hidden();

        bank.time = root.Countdown().At(Spot.TopRight, 28f, -24f);
        bank.time.isBrief = true;

        Rect words = root.Column(gap: 0f).Fill(new(290f, 14f, 24f, 26f));
        bank.saved = words.Row(gap: 10f);
        bank.bar = words.Bar("barGold", 380f, 48f);
        bank.limit = words.Text("", Look.Strong with { Size = 34f });
        bank.hint = words.Text("", Look.Small with { Size = 30f }).Sized(430f);

        Tell(bank.OnPremiumLocked, isClosed: true, "Gold opens it at the season's end");
        Tell(bank.OnLocked, isClosed: true, "Fills as soon as the last leaf has grown");
        Tell(bank.OnActive, isClosed: false, "Yours at the season's end");
        Tell(bank.OnFull, isClosed: false, "All yours at the season's end");
        Celebrate(bank.OnActivateFree, "Now it fills! Gold opens it");
        Celebrate(bank.OnActivateBankInProgessPremiumUser, "Now it fills, and it's yours!");
        Celebrate(bank.OnActivateBankFullPremiumUser, "Full at once, and it's yours!");

        void Tell(SceneEvent state, bool isClosed, string text) => state.Add(() =>
        {
            bank.hint.Text = text;
            if (isClosed)
                padlock.PopIn();
            else
                padlock.PopOut();
        });

        void Celebrate(SceneEvent moment, string text) => moment.Add(() =>
        {
            bank.hint.Text = text;
            pot.Beat();
            pot.BigJoy().Forget("Celebrating the honey pot");
        });
    }
}
