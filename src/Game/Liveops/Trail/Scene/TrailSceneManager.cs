using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A visit to the river, and the way back with the prizes that were won there.</summary>
public sealed class TrailSceneManager : SceneVisit<TrailCanvas>
{
    private const string EXPLAINED = "TrailExplained";
    private const float SECONDS_TO_READ = 0.3f;

    private readonly TrailEventsManager trail;
    private readonly Characters characters;
    private readonly TrailTurns turns;

    private Trail run = null!;

    public TrailSceneManager(EventFrame frame, TrailEventsManager trail, TitleData titleData, Characters characters) : base(frame)
    {
        (this.trail, this.characters) = (trail, characters);
        turns = new TrailTurns(frame, titleData, trail, this);
    }

    public override string SceneId => "Minigame-Trail";
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => trail.Images;

    protected override bool CanPlayOn => turns.HasSpins && !run.IsCompleted;

    /// <summary>Ends when the player is back, or the scene couldn't be opened.</summary>
    public async Task Visit()
    {
        run = trail.Event!;
        try
        {
            await Stay();
        }
        finally
        {
            turns.EndVisit();
            trail.ShowCurrencyAt(null);
            run.QuitMiniGame().Forget("Quitting the river");
        }
    }

    public IReadOnlyDictionary<string, object?>? GetGrandPrize() => turns.GetGrandPrize();

    /// <summary>Describes for reports how far the player is between two milestones.</summary>
    /// <param name="milestoneLocation">The milestone at the stretch's end; null for the next one.</param>
    public IEnumerable<(string Key, object? Value)> GetSceneState(int? milestoneLocation = null) => turns.GetSceneState(milestoneLocation);

    /// <summary>Joins the first match of a visit, or a further one. The player starts at the server's location.</summary>
    internal async Task JoinMatch() => Follow(await run.CreateTrailMiniGame());

    protected override async Task Arrive()
    {
        await JoinMatch();
        await turns.BeginVisit(Canvas, characters.FindPlayingModel(Frame.Player));
        Canvas.countdown.StartTimer(run.GetSecondsRemaining(Frame.Player.ServerTime));
        EndWith(run.EndDate, "Trail", "lotus");
        Canvas.infoButton.OnClick.Add(() => Explain().Forget("Explaining the river"));
        trail.ShowCurrencyAt(Canvas.wheel.tokensCounter);
    }

    protected override void Begin() => Introduce().Forget("Beginning a visit to the river");

    protected override async Task Return(string reason)
    {
        run.QuitMiniGame().Forget("Quitting the river");
        trail.SendInScene("world_close");
        PrizeBank won = turns.PrizeBank;
        try
        {
            await Frame.Prizes.GrantPrizes(won, RewardGainSource.Trail);
        }
        finally
        {
            await Frame.Prizes.CheckBank(BankAtStart);
        }
    }

    /// <summary>Lets the player land on their stone, and explains the event once.</summary>
    private async Task Introduce()
    {
        try
        {
            trail.SendInScene("world_opened");
            await Canvas.gamePlay.player.Appear();
            if (Frame.Preferences.GetText(EXPLAINED) != run.Id && (!run.IsConsecutive || run.ChainIndex == 1))
            {
                await Explain();
                Frame.Preferences.SetText(EXPLAINED, run.Id);
                await Frame.Clock.Delay(SECONDS_TO_READ, Canvas.UntilDestroyed);
            }
        }
        finally
        {
            if (Canvas.Exists())
                turns.Open();
        }
    }

    private async Task Explain()
    {
        trail.SendInScene("info_popup_opened");
        await Canvas.Explain(trail.Images);
        trail.SendInScene("info_popup_closed");
    }
}
