using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Liveops;

public sealed class SceneVisitShould : IDisposable
{
    private readonly PlayedBoard game = new(
        player => player.Level = 10, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 49, addFeatures: [typeof(Fair)]);
    private readonly FairVisit visit;

    public SceneVisitShould()
    {
        game.Host.Assets.AddClasses(typeof(Fair).Assembly);
        visit = game.Managers.Features.Get<Fair>().Visit;
    }

    private string SceneName => game.Host.Scenes.Active.Name;

    [Fact]
    public void LeadThereAndBackOnce()
    {
        visit.Start().Forget("Visiting the fair");
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        Assert.Equal("Minigame-Fair", SceneName);
        Assert.Equal(0f, game.Router.controls.Alpha);
        Assert.True(visit.IsRunning);

        game.PressBack();
        game.Run(0.1f);
        visit.Leave("timer").Forget("Leaving the fair");
        game.Run(4f);
        Assert.Equal(["arrived", "back by backButton"], visit.Heard);
        AssertBoardIsPlayable();
    }

    /// <summary>What is pressed on the way out would be played and not counted.</summary>
    [Fact]
    public void TakeNoPressesFromTheFirstMomentOfLeaving()
    {
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        Button booth = game.Find<FairCanvas>().Booth;
        Assert.True(HeadlessGame.CanClick(booth));
        visit.Leave("timer").Forget("Leaving the fair");
        Assert.False(HeadlessGame.CanClick(booth));
        game.Run(4f);
        AssertBoardIsPlayable();
    }

    /// <summary>A contest's page hides the board's controls, too, and may close only there.</summary>
    [Fact]
    public void HideTheBoardsControlsWhateverClosesMeanwhile()
    {
        game.Router.ShowControls(false, this);
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        game.Router.ShowControls(true, this);
        Assert.False(HeadlessGame.CanClick(game.Router.buildButton));
        game.PressBack();
        game.Run(4f);
        AssertBoardIsPlayable();
    }

    /// <summary>The common clouds show a bridge, which is for the way to the board. The last two names are scenes of tests.</summary>
    [Fact]
    public void ShowWhereTheCloudsLeadTo() => Assert.DoesNotContain(
        game.Host.Assets.NamesOf<SceneLayout>().Except(["Game", "StartingScene", "Minigame-Fair", "Dice"]),
        scene => game.Router.transitions.GetTransitionCanvas(scene).SceneId != scene);

    /// <summary>The announcement of a higher bet has to wait for the board.</summary>
    [Fact]
    public void NotBeDisturbedByEnergyThatComesBack()
    {
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        game.Player.GiveSteps(1);
        game.Run(0.5f);
        Assert.Empty(game.Router.popUps.OpenPopups);
    }

    /// <summary>Between the picnic's two boards the player sees the main one for a moment, and can't press anything there.</summary>
    [Fact]
    public void BeToldOfAHigherBetOnlyWhenItCanBeTapped()
    {
        game.Managers.UiEvents.AddBlocker(this);
        game.Player.GiveSteps(1);
        game.Run(1f);
        Assert.Empty(game.Router.popUps.OpenPopups);
        game.Managers.UiEvents.RemoveBlocker(this);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "higerBetAvailablePopup" }], 2f);
    }

    [Fact]
    public void UnblockTheBoardWhenTheSceneCantBeEntered()
    {
        game.ExpectsErrors = true;
        visit.Fails = true;
        visit.Start().Forget("Visiting the fair");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "errorPopup" }]);
        game.Run(0.5f);
        game.Router.popUps.CloseAllOpenPopups().Forget("Closing the message");
        game.Run(2f);
        Assert.Empty(visit.Heard);
        AssertBoardIsPlayable();
    }

    /// <summary>The server has already paid the prizes that the game fails to show.</summary>
    [Fact]
    public void LeaveEqualBooksWhenItsPrizesCannotBeGiven()
    {
        game.ExpectsErrors = true;
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances.Add("GM", 5));
        visit.Fails = true;
        game.PressBack();
        game.Run(30f);
        game.AssertEqualBooks();
        AssertBoardIsPlayable();
    }

    /// <summary>The counters are on the board, so purchases would fly out of sight in the event's scene.</summary>
    [Fact]
    public void ShowPurchasesInTheEventsScene()
    {
        visit.Start().Forget("Visiting the fair");
        game.Run(3f);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["GM"] = 500);
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.Managers.Features.Get<ShopManager>().Buy("steps_50").Forget("Buying energy at the fair");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [RewardClaimPopup { claim.SceneObject.IsActiveInScene: true }]);
        game.GoOn(() => true);
        game.Run(3f);
        game.PressBack();
        game.Run(4f);
        game.AssertEqualBooks();
        AssertBoardIsPlayable();
    }

    public void Dispose() => game.Dispose();

    private void AssertBoardIsPlayable()
    {
        Assert.Equal("Game", SceneName);
        Assert.Equal(1f, game.Router.controls.Alpha);
        Assert.False(visit.IsRunning);
        game.Build();
    }

    public sealed class Fair(EventFrame frame) : IFeature
    {
        public FairVisit Visit { get; } = new(frame);

        public void OnSceneLoaded(Router router)
        {
        }
    }

    public sealed class FairVisit(EventFrame frame) : SceneVisit<FairCanvas>(frame)
    {
        public List<string> Heard { get; } = [];
        public bool Fails { get; set; }

        public override string SceneId => "Minigame-Fair";

        protected override Task Arrive()
        {
            if (Fails)
                throw new InvalidOperationException("The fair is closed.");
            Heard.Add("arrived");
            return Task.CompletedTask;
        }

        protected override Task Return(string reason)
        {
            if (Fails)
                throw new InvalidOperationException("The prizes are lost.");
            Heard.Add($"back by {reason}");
            return Task.CompletedTask;
        }
    }

    public sealed class FairCanvas : EventCanvas
    {
        /// <summary>Lies outside the controls, like things in the world of a scene.</summary>
        public Button Booth { get; set; } = null!;
    }

    private sealed class FairCanvasLayout : CanvasLayout<FairCanvas>
    {
        protected override void Build(Rect root, FairCanvas canvas)
        {
            root.Fill();
            canvas.controls = root.Area().Fill().With<CanvasGroup>();
            canvas.Booth = root.Button().Sized(200f, 200f).At(Spot.Middle);
            canvas.popUps = root.Area().Fill().With<Popups>();
        }
    }

    [Asset("Minigame-Fair")]
    private sealed class FairScene() : EventSceneLayout<FairCanvas>(new FairCanvasLayout());
}
