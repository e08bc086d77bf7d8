using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Liveops;

/// <summary>The barn raising begins on the season's third Tuesday, and lasts four days.</summary>
public sealed class PartnersShould
{
    private const string START = "2026-01-21T19:00:00Z";

    /// <summary>Neighbours accept at once, and bring wood while the player is away.</summary>
    [Fact]
    public void BuildFourHousesWithNeighbours()
    {
        using PlayedBoard game = Open();
        BefriendNeighbours(game);
        PartnersEventsManager partners = Find(game);
        PartnersCanvas canvas = Enter(game);
        for (int i = 0; i < 4; i++)
            Invite(game, canvas, i);

        Assert.Equal(4, partners.Event!.Scores.PartnerUserIds.Count);
        game.PressBack();
        game.GoOn(() => !partners.InPartnersScene);

        game.ComeBackAt("2026-01-23T19:00:00Z");
        partners = Find(game);
        canvas = Enter(game);
        string houses = game.Events.Last(sent => sent["event"] == "partners_login_status")["all_partner_statuses"];
        Assert.Contains("\"has_pending_update\"", houses);
        Assert.DoesNotContain("current_bet", houses);
        GiveSpins(game, 600);
        for (int i = 0; canvas.Exists() && i < 4; i++)
        {
            game.Click(canvas.meadow.plots[i].press);
            string partner = partners.Event!.Scores.PartnerUserIds[i];
            game.GoOn(() => canvas.miniGame.SceneObject.IsActiveInScene && canvas.lobbyButton.IsInteractable);
            Assert.Equal(90, partners.Event!.Scores.GetPartnershipScore(partner)!.PartnerScore);
            if (i == 0)
            {
                // Raises the bet as far as it goes, to ten throws at once.
                for (int press = 0; press < 4; press++)
                    game.Click(canvas.wheel.betButton);
            }

            while (canvas.Exists() && canvas.miniGame.SceneObject.IsActiveInScene)
            {
                game.Click(canvas.wheel.spinButton);
                game.GoOn(() => !canvas.Exists() || canvas.controls.IsInteractable);
            }

            game.Run(0.5f);
        }

        game.GoOn(() => !partners.InPartnersScene && !game.Router.popUps.HasEventsInStack());
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.False(game.Router.Find<Sticker>("partnersBadge")!.SceneObject.IsActiveInScene);
        game.Build();
    }

    /// <summary>A partner's new planks would unlock the wheel in passing, so there are none here.</summary>
    [Fact]
    public void GoOnAtTheNextHouseWhenOneIsFinished()
    {
        const string LATER = "2026-01-21T23:10:00Z";
        using PlayedBoard game = Open();
        game.RunUntil(() => Find(game).IsAvailable());
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            BarnRaising barns = game.Server.Get<BarnRaising>();
            (EventRun run, BarnRaising.Progress progress) = barns.Find(player)!.Value;
            barns.Save(player, run, progress with
            {
                Partners = [.. game.Server.Get<Neighbours>().All.Take(2).Select((neighbour, i) => new Partner(
                    neighbour.Id, DateTimeOffset.Parse(LATER, System.Globalization.CultureInfo.InvariantCulture), Score: i == 0 ? 258 : 0, Seen: 0))],
            });
            player.Balances["PS"] = 50;
        });
        game.ComeBackAt(LATER);
        PartnersCanvas canvas = Enter(game);
        for (int house = 0; house < 2; house++)
        {
            game.Click(canvas.meadow.plots[house].press);
            game.GoOn(() => canvas.miniGame.SceneObject.IsActiveInScene && canvas.lobbyButton.IsInteractable);
            long spins = game.Player.GetPartnersSpinTokens();
            for (int turn = 0; turn < 3 && canvas.miniGame.SceneObject.IsActiveInScene; turn++)
            {
                game.Click(canvas.wheel.spinButton);
                game.GoOn(() => canvas.controls.IsInteractable);
            }
            Assert.InRange(game.Player.GetPartnersSpinTokens(), 0, spins - 1);
            Assert.Equal(house == 0, Find(game).Event!.IsBuilt(Find(game).Event!.Scores.PartnerUserIds[house]));
        }
    }

    /// <summary>A neighbour asks on their own as soon as the player enters.</summary>
    [Fact]
    public void BeginWithAFriendWhoHasAsked()
    {
        using PlayedBoard game = Open();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
            game.Server.Get<Friendships>().Befriend(player, game.Server.Get<Neighbours>().All.First()));
        game.ComeBackAt("2026-01-22T09:00:00Z");
        Enter(game);
        game.GoOn(() => Find(game).Event!.Scores.PartnerUserIds.Count == 1);
    }

    /// <summary>Nobody can answer the request any more, so nothing may lead to it.</summary>
    [Fact]
    public void ForgetRequestsWithTheEnd()
    {
        using var game = new PlayedBoard(
            player => player.Level = 8, at: START, content: new() { ["neighbours/company"] = """{ "enoughFriends": 0 }""" });
        game.Server.Change(game.Player.GetPlayFabId(), player =>
            game.Server.Get<Friendships>().Befriend(player, game.Server.Get<Neighbours>().All.First()));
        game.ComeBackAt("2026-01-24T10:57:00Z");
        game.AnswerNews();
        InboxManager inbox = game.Managers.Features.Get<InboxManager>();
        Assert.Equal(1, inbox.CountEntriesOfType(Tolvik.InboxData.PARTNERS_INBOX_TYPE, includeSeenEntries: true));
        game.FramesPerSecond = 10;
        game.RunUntil(() => Find(game).Event == null, 300f);
        Assert.Equal(0, inbox.CountEntriesOfType(Tolvik.InboxData.PARTNERS_INBOX_TYPE, includeSeenEntries: true));
        Assert.False(game.Router.mainMenu.panel.badges[NotificationItem.Inbox].IsShown);
    }

    /// <summary>Whoever is building may use up their saws after the end, but nobody can begin with a new partner.</summary>
    [Fact]
    public void OfferNoFreePlaceAfterTheEnd()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-24T10:56:00Z");
        BefriendNeighbours(game);
        PartnersCanvas canvas = Enter(game);
        Invite(game, canvas, 0);
        Assert.True(canvas.meadow.plots[1].invitation.SceneObject.IsActiveInScene);
        game.FramesPerSecond = 10;
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ id: "eventEndedPopup", SceneObject.IsActiveInScene: true }], 300f);
        Assert.DoesNotContain(canvas.meadow.plots, plot => plot.invitation.SceneObject.IsActiveInScene);
    }

    /// <summary>A player without friends finds some at the press of a button.</summary>
    [Fact]
    public void LeadToNewFriendsWhenNoFriendIsFree()
    {
        using PlayedBoard game = Open();
        game.Click(Enter(game).meadow.plots[0].invitation);
        game.RunUntil(() =>
            game.Router.popUps.OpenPopups is [FriendSuggestionsPopup { id: "Invite_Partner_Popup", SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(((FriendSuggestionsPopup)game.Router.popUps.OpenPopups[0]).tabs.GetTab("suggestions")!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [FriendSuggestionsPopup { SceneObject.IsActiveInScene: true } friends]
            && friends.SceneObject.GetAllBelow<Button>().Any(button => button.Label?.Text == "Add" && HeadlessGame.CanClick(button)));
    }

    /// <summary>A partner's progress is shown only when the offer is closed. The faces beside the house show who builds it.</summary>
    [Fact]
    public void ShowPartnersProgressWhenTheOfferIsClosed()
    {
        using PlayedBoard game = Open();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
            game.Server.Get<Friendships>().Befriend(player, game.Server.Get<Neighbours>().All.First()));
        PartnersCanvas canvas = Enter(game);
        Invite(game, canvas, 0);
        game.Player.ReduceVirtualCurrency(new Dictionary<string, long> { ["PS"] = game.Player.GetPartnersSpinTokens() });
        game.Click(canvas.meadow.plots[0].press);
        game.RunUntil(() => canvas.controls.IsInteractable);
        game.Run(2f);
        game.Click(canvas.wheel.spinButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        Find(game).PartnerScoreUpdated(Find(game).Event!.Scores.PartnerUserIds[0], 7);
        game.Run(3f);
        Assert.Equal(0f, canvas.partnerScoreCounter.Value);

        game.Click(game.Router.popUps.OpenPopups[0].close!);
        game.RunUntil(() => canvas.partnerScoreCounter.Value == 7f && canvas.controls.IsInteractable);
        game.Click(canvas.partnerFace.SceneObject.Get<Button>()!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [AvatarPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Router.popUps.OpenPopups[0].Close();

        // A turn that is asked for while the partner's planks are shown begins afterwards, and so does auto-play.
        GiveSpins(game, 30);
        Find(game).PartnerScoreUpdated(Find(game).Event!.Scores.PartnerUserIds[0], 12);
        game.RunUntil(() => !canvas.controls.IsInteractable);
        game.Click(canvas.wheel.spinButton);
        game.GoOn(() => canvas.userScoreCounter.Value > 0f && canvas.controls.IsInteractable);
        double own = canvas.userScoreCounter.Value;
        game.Run(10f);
        Assert.Equal(own, canvas.userScoreCounter.Value);
        Find(game).PartnerScoreUpdated(Find(game).Event!.Scores.PartnerUserIds[0], 17);
        game.RunUntil(() => !canvas.controls.IsInteractable);
        canvas.wheel.spinButton.SetPlayMode(true);
        game.GoOn(() => canvas.userScoreCounter.Value > own);
    }

    /// <summary>Wood that one player brings is shown to the other.</summary>
    [Fact]
    public void LetTwoPlayersFinishOneHouse()
    {
        using PlayedBoard game = Open();
        using StartedGame friend = StartFriend(game);
        string id = game.Player.GetPlayFabId(), friendId = friend.Player.GetPlayFabId();

        // The first player sends a request, and the second one finds it in the inbox.
        game.RunUntil(() => Find(game).IsAvailable());
        Do(game, () => Models(game).SendPartnershipRequest("Partners", friendId));
        PartnersEventsManager partners = Find(game), friendsPartners = Managers(friend).Features.Get<PartnersEventsManager>();
        Do(friend, () => Models(friend).RespondToPartnershipRequest("Partners", id, acceptRequest: true));
        RunBoth(game, friend, () => partners.Event!.Scores.PartnerUserIds.Contains(friendId));
        Do(friend, () => friendsPartners.PartnershipCreated(id));

        Do(friend, () => friendsPartners.Event!.CreateMiniGame());
        Do(game, () => partners.Event!.CreateMiniGame());
        GiveSpins(game, 200);
        game.Server.Change(friendId, player => player.Balances["PS"] += 200);
        while (!partners.Event!.IsBuilt(friendId))
        {
            Turn(friend, friendsPartners, id);
            RunBoth(game, friend, () => partners.Event!.Scores.GetPendingUpdate(friendId) > 0 || partners.Event!.IsBuilt(friendId));
            See(game, partners, friendId);
            if (!partners.Event!.IsBuilt(friendId))
                Turn(game, partners, friendId);
        }

        int done = partners.Event!.Scores.GetPartnershipScore(friendId)!.UserScore;
        RunBoth(game, friend, () => Math.Max(
            friendsPartners.Event!.Scores.GetPendingUpdate(id), friendsPartners.Event!.Scores.GetPartnershipScore(id)!.PartnerScore) >= done);
        See(friend, friendsPartners, id);
        Assert.True(friendsPartners.Event!.IsBuilt(id));
        (int Score, int Seen) own = Look(game, id, friendId), friends = Look(game, friendId, id);
        Assert.Equal(260, own.Score + own.Seen);
        Assert.Equal(260, friends.Score + friends.Seen);
        Assert.InRange(own.Seen, 1, friends.Score);

        static void Turn(StartedGame game, PartnersEventsManager partners, string partner)
        {
            int points = 0;
            Do(game, async () => points = await partners.Event!.MiniGame!.Spin(partner, 5));
            partners.Event!.MiniGame!.GetTurnResult(partner, points * 5, isPartnerProgress: false);
        }

        static void See(StartedGame game, PartnersEventsManager partners, string partner)
        {
            int score = partners.Event!.Scores.GetPendingUpdate(partner), seen = partners.Event!.Scores.GetPartnershipScore(partner)!.PartnerScore;
            if (score <= seen)
                return;

            Do(game, () => partners.Event!.MiniGame!.Update(partner, score));
            partners.Event!.MiniGame!.GetTurnResult(partner, score - seen, isPartnerProgress: true);
        }
    }

    /// <summary>
    /// The board reports new partners and their progress, so the player needn't enter the event for it. They build where the player asked for
    /// them.
    /// </summary>
    [Fact]
    public void ShowPartnersOnTheBoard()
    {
        using PlayedBoard game = Open();
        BefriendNeighbours(game);
        Enter(game);
        game.PressBack();
        game.GoOn(() => !Find(game).InPartnersScene);
        game.Run(1f);
        PartnersBadge badge = game.Router.Find<PartnersBadge>("partnersBadge")!;
        Assert.Equal([true, true, true, true], badge.Builders.Select(builder => builder.IsFree));

        game.Click(badge.Builders[2].button);
        AskFirst(game);
        Assert.Equal([true, true, false, true], badge.Builders.Select(builder => builder.IsFree));
        Assert.Equal("badge_clicked", game.Events.Single(sent => sent["event"] == "partners_invite_popup_opened")["source"]);

        Find(game).PartnerScoreUpdated(Find(game).Event!.Scores.PartnerUserIds[0], 7);
        Assert.True(badge.Builders[2].IsShowingNotification);
        game.PointAt(badge.Builders[2].button);
        Assert.Equal(
            [Label.Escape(game.Player.friendsInfo[Find(game).Event!.Scores.PartnerUserIds[0]].Name!)],
            badge.Builders.Where(builder => builder.plate.SceneObject.IsActiveInScene).Select(builder => builder.name.Text));
        game.Click(badge.infoButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "partnersInfoPopup", SceneObject.IsActiveInScene: true }]);
        game.Router.popUps.OpenPopups[0].Close();
        game.Run(1f);
        game.Click(badge.Builders[2].button);
        game.GoOn(() => Find(game).InPartnersScene);
        PartnersCanvas canvas = Enter(game);
        Assert.Equal([true, true, false, true], canvas.meadow.plots.Select(plot => plot.invitation.SceneObject.IsActive));
        game.Click(canvas.meadow.plots[2].press);
        game.GoOn(() => canvas.miniGame.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void HearOfPartnersOnTheWayToTheMeadow()
    {
        using PlayedBoard game = Open();
        BefriendNeighbours(game);
        PartnersCanvas canvas = Enter(game);
        Invite(game, canvas, 0);
        game.PressBack();
        game.GoOn(() => !Find(game).InPartnersScene);
        game.Run(1f);

        // The server answers nothing until the partner's news has come, or this test has failed.
        var isTold = new ManualResetEventSlim();
        Task busy = Task.Run(() => game.Server.Change(game.Player.GetPlayFabId(), _ => isTold.Wait(TimeSpan.FromSeconds(10))));
        game.MeetsSilence = true;
        game.Click(game.Router.Find<PartnersBadge>("partnersBadge")!.Builders[0].button);
        game.RunUntil(() => game.Host.Scenes.Find<PartnersCanvas>() is { meadow: null });
        game.Run(0.1f);
        Find(game).PartnerScoreUpdated(Find(game).Event!.Scores.PartnerUserIds[0], 7);
        game.Run(0.1f);
        isTold.Set();
        game.Await(busy);
        game.MeetsSilence = false;
        Assert.True(Enter(game).meadow.plots[0].SceneObject.IsActiveInScene);
    }

    /// <summary>The place is free again, and the player can ask the same friend once more.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TellThatARequestWasNotSent(bool canSay)
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(network.Wrap);
        BefriendNeighbours(game);
        PartnersCanvas canvas = Enter(game);
        game.ExpectsErrors = true;
        network.FailOver("GetPotentialPartners", isCarriedOut: false, canSay);
        game.Click(canvas.meadow.plots[2].invitation);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "errorPopup", SceneObject.IsActiveInScene: true }], 60f);
        game.Run(1f);
        game.Click(game.Router.popUps.OpenPopups[0].close!);
        game.RunUntil(() => game.Router.popUps.OpenPopupsAmount == 0);

        network.FailOver("SendPartnershipRequest", isCarriedOut: false, canSay);
        game.Click(canvas.meadow.plots[2].invitation);
        game.RunUntil(() => game.Router.popUps.FindShown<FriendSuggestionsPopup>() != null);
        game.Run(0.5f);
        FriendTabItem row = game.Router.popUps.FindShown<FriendSuggestionsPopup>()!.SceneObject.GetAllBelow<FriendTabItem>()
            .First(friend => friend.SceneObject.IsActiveInScene);
        game.Click(row.buttons[0]);
        game.RunUntil(() => row.subText!.Text == "Not sent. Try again!", 90f);
        Assert.Null(Find(game).Places.FindAsked(Find(game).Event!, 2));

        network.Mend();
        game.Run(0.5f);
        AskFirst(game);
        Assert.Equal(row.Id, Find(game).Places.Arrange(Find(game).Event!)[2]);
    }

    [Fact]
    public void ShowOnTheMeadowWhoWasAsked()
    {
        using PlayedBoard game = Open();
        BefriendNeighbours(game);
        game.Await(game.Player.GetFriendsInfo());
        game.RunUntil(() => Find(game).IsAvailable());
        Tolvik.OtherPlayerInfo friend = game.Player.friendsInfo.Values.First();
        Find(game).Places.Keep(Find(game).Event!, friend.Id!, 2);
        PartnersCanvas canvas = Enter(game);
        Assert.Equal([false, false, true, false], canvas.meadow.plots.Select(
            plot => plot.SceneObject.GetAllBelow<Label>().Any(label => label.Text == Label.Escape($"{friend.Name}?"))));
    }

    /// <summary>
    /// The number on the badge is that of the saws. News stand at the partner's face, but not at a finished house, where the partner goes on playing.
    /// </summary>
    [Theory]
    [InlineData(100, true)]
    [InlineData(259, false)]
    public void CountTheSawsOnItsBadge(int score, bool hasNews)
    {
        using PlayedBoard game = Open();
        PartnersEventsManager partners = Find(game);
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            (EventRun run, BarnRaising.Progress progress) = game.Server.Get<BarnRaising>().Find(player)!.Value;
            string neighbour = game.Server.Get<Neighbours>().All.First().Id;
            game.Server.Get<BarnRaising>().Save(player, run, progress with { Partners = [new Partner(neighbour, run.Start, Score: score, Seen: 1)] });
            player.Balances["PS"] = 3;
        });
        game.ComeBackAt("2026-01-23T19:00:00Z");
        game.GoOn(() => Find(game).Event != null);
        string partner = Find(game).Event!.Scores.PartnerUserIds.Single();
        Assert.True(Find(game).Event!.Scores.GetPendingUpdate(partner) > 1);
        PartnersBadge badge = game.Router.Find<PartnersBadge>("partnersBadge")!;
        Assert.Equal("3", badge.badge!.text.Text);
        Assert.Equal(hasNews, badge.Builders.Single(builder => !builder.IsFree).IsShowingNotification);
    }

    /// <summary>An event may bring its own scenery and wheel; the game's own ones replace missing files.</summary>
    [Theory]
    [InlineData("Partners/OtherWheel", 700f)]
    [InlineData("Partners/NoWheel", 600f)]
    public void TurnTheWheelThatTheEventNames(string name, float height)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: START, expectsErrors: true, content: new()
        {
            ["partners/event"] = $$"""{ "art": { "raffle_visualizer_addressable": "{{name}}" } }""",
        });
        game.Host.Assets.AddClasses(typeof(OtherWheel).Assembly);
        BefriendNeighbours(game);
        PartnersCanvas canvas = Enter(game);
        Assert.Equal(height, canvas.wheel.Rect.Size.Y, 1f);
        Invite(game, canvas, 0);
        game.Click(canvas.meadow.plots[0].press);
        game.GoOn(() => canvas.miniGame.SceneObject.IsActiveInScene && canvas.lobbyButton.IsInteractable);
        game.Click(canvas.wheel.spinButton);
        game.GoOn(() => canvas.controls.IsInteractable);
        Assert.InRange(canvas.userScoreCounter.Value, 1f, 10f);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    public void HaveAPlotForEachHouse(int count)
    {
        using var game = new PlayedBoard(
            player => player.Level = 8, at: START, content: new() { ["partners/event"] = $$"""{ "config": { "partners_count": {{count}} } }""" });
        BefriendNeighbours(game);
        PartnersCanvas canvas = Enter(game);
        Assert.Equal(count, canvas.meadow.plots.Count);
        for (int plot = 0; plot < count; plot++)
            Invite(game, canvas, plot);
        Assert.Equal(count, Find(game).Event!.Scores.PartnerUserIds.Count);
    }

    private static PlayedBoard Open(Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) =>
        new(player => player.Level = 8, at: START, wrapTransport: wrapTransport);

    private static void BefriendNeighbours(PlayedBoard game) => game.Server.Change(game.Player.GetPlayFabId(), player =>
    {
        foreach (Neighbour neighbour in game.Server.Get<Neighbours>().Near(player.Level, levelsAway: 2))
            game.Server.Get<Friendships>().Befriend(player, neighbour);
    });

    private static StartedGame StartFriend(PlayedBoard game)
    {
        DateTimeOffset now = game.Host.Clock.Provider.GetUtcNow();
        string id;
        using (var first = new StartedGame(game.Server.Address, game.Server.Key, game.Server.FriendFolder, now))
        {
            first.Start();
            first.RunToBoard();
            id = first.Player.GetPlayFabId();
        }

        game.Server.Change(id, player =>
        {
            player.Level = 8;
            game.Server.Get<Friendships>().Befriend(player, player.Players.Find(game.Player.GetPlayFabId())!);
        });
        var friend = new StartedGame(game.Server.Address, game.Server.Key, game.Server.FriendFolder, now);
        friend.Start();
        friend.RunToBoard();
        return friend;
    }

    private static void RunBoth(PlayedBoard game, StartedGame friend, Func<bool> condition) => game.RunUntil(() =>
    {
        friend.Run(0.1f);
        return condition();
    }, 60f);

    /// <summary>Awaits continue in the game whose frame ran last, so this one runs a frame first.</summary>
    private static void Do(StartedGame game, Func<Task> work)
    {
        game.RunFrame();
        game.Await(work());
    }

    private static PartnersCanvas Enter(PlayedBoard game)
    {
        game.GoOn(() => !game.Router.popUps.HasEventsInStack() || Find(game).InPartnersScene);
        if (!Find(game).InPartnersScene)
            game.Click(game.Router.Find<Sticker>("partnersBadge")!);
        game.GoOn(() => game.Host.Scenes.Find<PartnersCanvas>() is { controls.IsInteractable: true });

        // Waits until the clouds of the transition have gone.
        game.Run(1f);
        return game.Find<PartnersCanvas>();
    }

    private static void Invite(PlayedBoard game, PartnersCanvas canvas, int plot)
    {
        game.Click(canvas.meadow.plots[plot].invitation);
        AskFirst(game);
        game.GoOn(() => canvas.controls.IsInteractable);
    }

    /// <summary>Asks a neighbour, who accepts at once.</summary>
    private static void AskFirst(PlayedBoard game)
    {
        int before = Find(game).Event!.Scores.PartnerUserIds.Count;
        game.RunUntil(() =>
            game.Router.popUps.OpenPopups is [FriendSuggestionsPopup { id: "Invite_Partner_Popup", SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(game.Router.popUps.OpenPopups[0].SceneObject.GetAllBelow<FriendTabItem>()
            .First(row => row.SceneObject.IsActiveInScene).buttons[0]);
        game.RunUntil(() => Find(game).Event!.Scores.PartnerUserIds.Count > before && game.Router.popUps.OpenPopupsAmount == 0);
        game.Run(0.5f);
    }

    private static void GiveSpins(PlayedBoard game, int spins)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["PS"] += spins);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["PS"] = spins });
    }

    private static (int Score, int Seen) Look(PlayedBoard game, string id, string partner) => game.Server.Look(id, player =>
        game.Server.Get<BarnRaising>().Find(player)!.Value.Progress.Find(partner) is { } house ? (house.Score, house.Seen) : default);

    private static PartnersEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<PartnersEventsManager>();

    private static Tarnhold.Managers Managers(StartedGame game) => game.Find<GameManager>().Managers!;

    private static Tolvik.Client Models(StartedGame game) => Managers(game).Features.Get<Tarnhold.EventFrame>().Client;
}

[Asset("Partners/OtherWheel")]
internal sealed class OtherWheel : CanvasLayout<WheelControls>
{
    protected override void Build(Rect root, WheelControls controls)
    {
        new WheelControlsLayout("Trail", "PS", "balloon").Dress(root, controls);
        root.Dock(Side.Bottom, 700f);
    }
}
