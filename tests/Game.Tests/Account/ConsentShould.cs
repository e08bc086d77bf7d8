using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Account;

public sealed class ConsentShould : Devices
{
    /// <summary>Without an answer consent counts as refused, and the game asks again.</summary>
    [Theory]
    [InlineData(ConsentAnswer.AcceptAll, true, 1)]
    [InlineData(ConsentAnswer.Granular, false, 1)]
    [InlineData(null, false, 2)]
    public void BeAskedForUntilThereIsAnAnswer(ConsentAnswer? answer, bool isAllowed, int questions)
    {
        var prompt = new ScriptedPrompt { Answer = answer };

        for (int start = 0; start < 2; start++)
        {
            using Installation game = Open(platform: new PlatformServices { ConsentPrompt = prompt });
            game.ExpectsErrors = answer == null;
            game.Enter();
            Assert.Equal(isAllowed, game.Consents.IsConsentAllowed);
        }

        Assert.Equal(questions, prompt.Questions);
    }

    [Fact]
    public void ChangeOnlyByANewAnswer()
    {
        var prompt = new ScriptedPrompt { Answer = ConsentAnswer.AcceptAll };
        using Installation game = Open(platform: new PlatformServices { ConsentPrompt = prompt });
        game.Enter();
        var changes = new List<bool>();
        game.Consents.OnConsentChanged += changes.Add;

        foreach (ConsentAnswer answer in new[] { ConsentAnswer.NoInteraction, ConsentAnswer.AcceptAll, ConsentAnswer.DenyAll })
        {
            prompt.Answer = answer;
            game.Consents.ConsentUpdateRequested();
            game.RunFrame();
        }

        Assert.Equal([false], changes);
    }

    /// <summary>After a log-out, or hours in the background, the game restarts in the same process.</summary>
    [Fact]
    public void KeepItsRulesWhenTheGameBeginsAnew()
    {
        var prompt = new ScriptedPrompt { Answer = ConsentAnswer.AcceptAll };
        for (int start = 0; start < 2; start++)
        {
            using Installation game = Open(platform: new PlatformServices { ConsentPrompt = prompt });
            game.Do(game.Consents.Initialize);
            Assert.Equal((true, ConsentRegionType.EuropeTcf), (game.Consents.HasSettings, game.Consents.RegionType));
        }
    }

    [Fact]
    public void BeAskedByTheGameWhereTheServerHasRules()
    {
        using var server = new StartedServer(
            HeadlessGame.Today, (_, text) => text.Replace("\"consent_rules\": \"\"", "\"consent_rules\": \"furrowmintGdpr\""));
        using (var first = new StartedGame(server))
        {
            first.Start();
            first.Click(See(first).chooseButton!);
            ConsentPopup choice = See(first, "consentChoicePopup");
            first.Click(choice.close!);
            first.RunUntil(() => !choice.SceneObject.IsActive);
            first.Click(See(first).acceptButton!);
            first.RunToBoard();
            Assert.Equal(["True"], Answers(first));
        }

        // The question comes back only when the player opens it in the settings, and shows the last answer.
        using var second = new StartedGame(server);
        second.Start();
        second.RunToBoard();
        second.RunUntil(() => second.Find<PlayButton>().isInteractable);
        second.Click(second.Find<MainMenu>().menuButton);
        second.Run(1f);
        second.Click(second.Find<MainMenu>().panel.myButtons.Find(button => button.id == "Settings")!);
        second.RunUntil(() => second.Sees<SettingsMenu>());
        second.Run(1f);
        second.Click(second.Find<SettingsMenu>().consentButton);
        ConsentPopup settings = See(second, "consentChoicePopup");
        Assert.Equal([true, true], settings.Choices);
        second.Click(settings.purposes[0]);
        second.Click(settings.saveButton!);
        second.RunUntil(() => Answers(second).Any());
        Assert.Equal(["False"], Answers(second));
    }

    private static ConsentPopup See(StartedGame game, string id = "consentPopup")
    {
        game.RunUntil(() => game.Host.Scenes.FindByName(id) is { IsActiveInScene: true });
        game.Run(0.5f);
        return game.Host.Scenes.FindByName(id)!.Get<ConsentPopup>()!;
    }

    private static IEnumerable<string> Answers(StartedGame game) =>
        game.Events.Where(sent => sent["event"] == "ads_tracking_consent").Select(sent => sent["consent_given"]);

    private sealed class ScriptedPrompt : IConsentPrompt
    {
        /// <summary>The answer that the player gives; null makes the question fail.</summary>
        public ConsentAnswer? Answer { get; set; }
        public int Questions { get; private set; }

        public Task<ConsentStatus> Initialize(string rulesetId) => Task.FromResult(new ConsentStatus(true, "furrowmintTcf1"));

        public Task<ConsentAnswer> ShowFirstLayer()
        {
            Questions++;
            return ShowSecondLayer();
        }

        public Task<ConsentAnswer> ShowSecondLayer() => Answer is { } answer
            ? Task.FromResult(answer)
            : Task.FromException<ConsentAnswer>(new InvalidOperationException("The banner is broken"));
    }
}
