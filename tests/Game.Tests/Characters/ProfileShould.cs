using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Ui;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Characters;

public sealed class ProfileShould
{
    private const string STATE = "SELECT_AVATAR_AND_NAME_STATE";

    [Fact]
    public void BeChosenOnceForFreeAndThenForItsPrice()
    {
        using var game = new PlayedBoard(player => player.Balances["GM"] = 120);

        Choose(game, "Ada");
        Assert.Equal(("Ada", 120L), (game.Player.DisplayName, game.Player.GetGems()));
        Assert.Equal("Ada", game.Router.mainMenu.panel.playerName.Text);

        Choose(game, "Zoë 7");
        ConfirmationItemPopUp question = game.Find<ConfirmationItemPopUp>();
        Assert.Equal("Ada", game.Player.DisplayName);
        Assert.Equal(("Zoë 7?", game.Player.Avatar), (question.header.Text, ((Image)question.picture).Picture));
        game.Run(0.5f);
        game.Click(question.finalFinishButton);
        game.RunUntilIdle();

        Assert.Equal(("Zoë 7", 20L), (game.Player.DisplayName, game.Player.GetGems()));
        Assert.False(game.Sees<AvatarSelectionPopup>());
        game.AssertEqualBooks();

        var missing = new List<(string, long)>();
        game.Managers.Features.Get<AvatarSelectionManager>().OnInsufficientFunds += (code, amount) => missing.Add((code, amount));
        Choose(game, "Bo B");
        Assert.Equal([("GM", 80L)], missing);
        Assert.Equal("Zoë 7", game.Player.DisplayName);

        // The popup about missing gems must be free to use.
        game.RunUntil(game.Sees<InsufficientFundsPopUp>);
        game.Run(0.5f);
        game.Click(game.Find<InsufficientFundsPopUp>().Okbutton);
        game.RunUntilIdle();
        game.Run(1f);
        Assert.Empty(game.Router.popUps.OpenPopups);
        game.Build();
    }

    [Fact]
    public void BeConfirmedWithReturn()
    {
        using var game = new PlayedBoard();
        AvatarSelectionPopup popup = Open(game);
        game.Type(popup.nameInput, "Ada");
        game.HoldKey(Keys.Enter, 0.05f);
        game.RunUntilIdle();
        Assert.Equal("Ada", game.Player.DisplayName);
    }

    [Theory]
    [InlineData("Al", "Name too short")]
    [InlineData("<", "Name too short")]
    [InlineData("Thirteen char", "Name too long")]
    [InlineData("<b>Ada</b>", "Invalid characters")]
    [InlineData("ada.example", "Invalid characters")]
    [InlineData("   ", "Invalid characters")]
    public void ExplainWhyANameCantBeUsed(string name, string reason)
    {
        using var game = new PlayedBoard();
        string before = game.Player.DisplayName;

        AvatarSelectionPopup popup = Choose(game, name);

        Assert.Equal(reason, popup.genericErrorPopup.text!.Text);
        Assert.True(popup.genericErrorPopup.SceneObject.IsActiveInScene);
        Assert.Equal((before, name), (game.Player.DisplayName, popup.nameInput.Text));
    }

    [Fact]
    public void BeTypedOnAfterARefusal()
    {
        using var game = new PlayedBoard();
        AvatarSelectionPopup popup = Choose(game, "Jo");
        game.Type("h");
        game.HoldKey(Keys.Enter, 0.05f);
        game.RunUntilIdle();
        Assert.Equal("Joh", game.Player.DisplayName);
        Assert.False(popup.SceneObject.IsActive);
    }

    /// <summary>The message is still there while the player types on.</summary>
    [Fact]
    public void SayWhatIsWrongByNow()
    {
        using var game = new PlayedBoard();
        AvatarSelectionPopup popup = Choose(game, "Jo");
        game.Type(".");
        game.Run(0.1f);
        Assert.Equal((true, "Invalid characters"), (popup.genericErrorPopup.SceneObject.IsActive, popup.genericErrorPopup.text!.Text));
        popup.nameInput.Text = "Jo";
        game.Type("h");
        game.Run(0.1f);
        Assert.False(popup.genericErrorPopup.SceneObject.IsActive);
    }

    [Fact]
    public void BeSeenByOtherPlayersWithTheCharacter()
    {
        using var game = new PlayedBoard();
        AvatarSelectionPopup popup = Open(game);
        game.Click(popup.arrowRight.IsInteractable ? popup.arrowRight : popup.arrowLeft);
        game.Run(0.6f);
        Choose(game, "Ada", popup);
        game.PressBack();
        CharacterPage page = game.OpenCharacters();
        game.Click(game.Find<CharacterSelectionPage>().GetTab("bear")!);
        game.RunUntil(() => !page.Exists() && game.Sees<CharacterPage>());
        game.Run(1f);
        game.Click(game.Find<CharacterPage>().selectButton);
        game.Run(2f);

        using var neighbour = new StartedGame(game.Server.Address, game.Server.Key, game.Server.FriendFolder);
        neighbour.Start();
        neighbour.RunToBoard();
        string id = neighbour.Player.GetPlayFabId();
        game.Server.Change(id, player => game.Server.Get<Friendships>().Befriend(player, player.Players.Find(game.Player.GetPlayFabId())!));
        neighbour.Await(neighbour.Player.GetFriendsInfo());

        OtherPlayerInfo seen = Assert.Single(neighbour.Player.friendsInfo.Values);
        Assert.Equal(("Ada", game.Player.AvatarSource, "bear"), (seen.Name, seen.AvatarStr, seen.Character));
        Assert.Contains(seen.AvatarStr, game.Player.AvatarKeys);
    }

    [Fact]
    public void OfferThePicturesOfTheServersContent()
    {
        using var game = new PlayedBoard();
        game.Server.AddPicture("Avatar/summer.png", PictureHost.Draw(40));
        game.RunUntil(() => game.Player.AvatarKeys.Contains("Avatar/summer"));
        game.Await(game.Player.UpdateAvatarAndNickname("Avatar/summer", "Ada", isFree: true, "GM", 0));
        game.RunUntil(() => game.Player.Avatar?.Width == 40);
    }

    /// <summary>Closing the popup changes nothing, and the first choice is still free later.</summary>
    [Fact]
    public void BeOfferedOnceAfterTheTutorialAndStayFree()
    {
        using var game = new PlayedBoard(
            player => player.Balances["GM"] = 120, device => device.SetInt(STATE, (int)SelectAvatarAndNameState.InProgress));
        game.RunUntil(game.Sees<AvatarSelectionPopup>);
        AvatarSelectionPopup passingBy = game.Find<AvatarSelectionPopup>();
        game.Run(0.4f);
        for (int i = 0; i < 12; i++)
        {
            game.Run(0.08f);
            Assert.True(passingBy.nextAvatarCardLeft.SceneObject.IsActive && passingBy.nextAvatarCardRight.SceneObject.IsActive);
        }

        game.Run(2f);
        string name = game.Player.DisplayName;

        game.Click(game.Find<AvatarSelectionPopup>().close!);
        game.RunUntil(() => game.Player.AvatarAndNameState == SelectAvatarAndNameState.Stateless);
        game.Run(1f);

        Assert.Equal((name, ""), (game.Player.DisplayName, game.Player.AvatarSource));
        Assert.False(game.Sees<AvatarSelectionPopup>());

        game.Click(Open(game).buy);
        game.RunUntilIdle();
        Assert.Equal((name, "Avatar/fox", 120L), (game.Player.DisplayName, game.Player.AvatarSource, game.Player.GetGems()));
        Assert.Equal(SelectAvatarAndNameState.Claimed, game.Player.AvatarAndNameState);
    }

    [Theory]
    [InlineData(true, "Avatar/fox")]
    [InlineData(false, "Avatar/frog")]
    public void BeConfirmedWhilePicturesStillMove(bool isIntro, string expected)
    {
        using var game = new PlayedBoard(
            null, device => device.SetInt(STATE, (int)(isIntro ? SelectAvatarAndNameState.InProgress : SelectAvatarAndNameState.Stateless)));
        if (isIntro)
        {
            game.RunUntil(game.Sees<AvatarSelectionPopup>);
            game.Run(1f);
        }
        else
            game.Click(Open(game).arrowRight);

        game.Click(game.Find<AvatarSelectionPopup>().buy);
        game.RunUntil(() => game.Player.AvatarSource.Length > 0);
        Assert.Equal(expected, game.Player.AvatarSource);
    }

    [Fact]
    public void BeFreeTheFirstTimeForEachPlayerOfADevice()
    {
        using var game = new PlayedBoard(
            player => player.Balances["GM"] = 120, device => device.SetInt(STATE, (int)SelectAvatarAndNameState.Claimed));
        game.Click(Open(game).buy);
        game.RunUntilIdle();
        Assert.Equal(("Avatar/fox", 120L), (game.Player.AvatarSource, game.Player.GetGems()));
    }

    /// <summary>There are more characters than pictures to choose from. Whoever has confirmed none still has the first choice.</summary>
    [Fact]
    public void ShowAFaceAlsoToPlayersWhoseCharacterHasNone()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Balances["GM"] = 120;
            player.Write("character", "pig");
            player.Write(OwnedItem.FEATURE, "pig", new OwnedItem("pig", "pig", "CharacterItem", "Truffle"));
            player.Write("profile_chosen", true);
        });
        Assert.Equal("pig", game.Player.character);
        AvatarSelectionPopup popup = Open(game);
        Assert.NotSame(game.Host.Assets.GetPicture("unknown"), popup.currentAvatarCard.image!.Picture);
        game.Click(popup.buy);
        game.RunUntilIdle();
        Assert.Equal((true, 120L), (game.Player.AvatarSource.Length > 0, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    /// <summary>The picture was in the server's content, and was taken out of it.</summary>
    [Fact]
    public void HaveItsPriceAlsoWhenThePictureIsGone()
    {
        using var game = new PlayedBoard(player =>
        {
            player.Balances["GM"] = 120;
            player.Avatar = "Avatar/summer";
            player.Write("profile_chosen", true);
        }, expectsErrors: true);
        AvatarSelectionPopup popup = Choose(game, "Ada");
        Assert.False(popup.genericErrorPopup.SceneObject.IsActiveInScene, popup.genericErrorPopup.text!.Text);
        game.RunUntil(game.Sees<ConfirmationItemPopUp>);
        game.Run(0.5f);
        game.Click(game.Find<ConfirmationItemPopUp>().finalFinishButton);
        game.RunUntilIdle();
        Assert.Equal(("Ada", 20L), (game.Player.DisplayName, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    [Fact]
    public void StayAsItIsWhenThePlayerChangesNothing()
    {
        using var game = new PlayedBoard();
        (string name, string picture) = (game.Player.DisplayName, game.Player.AvatarSource);
        game.Host.Preferences.SetInt(STATE, (int)SelectAvatarAndNameState.InProgress);

        game.Click(Open(game).close!);
        game.RunUntilIdle();

        Assert.Equal((name, picture), (game.Player.DisplayName, game.Player.AvatarSource));
        Assert.Equal(SelectAvatarAndNameState.InProgress, game.Player.AvatarAndNameState);
    }

    /// <summary>The server fails over saving a new name. What the game says then still holds at the next start.</summary>
    [Theory]
    [InlineData(false, true, "It can't be saved right now. Please try again later.", "Ada", 120)]
    [InlineData(true, true, "", "Zoe", 20)]
    [InlineData(false, false, OnItsWayLayout.ID, "Zoe", 20)]
    [InlineData(true, false, OnItsWayLayout.ID, "Zoe", 20)]
    public void BePaidOnlyIfItIsSaved(bool isCarriedOut, bool canSay, string said, string name, long gems)
    {
        var network = new Backend.FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Balances["GM"] = 120, wrapTransport: network.Wrap, at: "2026-01-06T10:00:00Z", events: [], expectsErrors: true);
        AvatarSelectionPopup popup = ChangeNameWithFailures(game, network, isCarriedOut, canSay);
        string shown = popup.genericErrorPopup.SceneObject.IsActiveInScene
            ? popup.genericErrorPopup.text!.Text : game.Router.popUps.FindShown()?.id ?? "";
        Assert.Equal(said, shown);

        network.Mend();
        game.ComeBackAt("2026-01-06T18:00:00Z");
        Assert.Equal((name, gems), (game.Player.DisplayName, game.Player.GetGems()));
        game.AssertEqualBooks();
    }

    [Fact]
    public void SayAtTheNextStartThatThePlayerCantPayForItAnyMore()
    {
        var network = new Backend.FaultyNetwork();
        using var game = new PlayedBoard(
            player => player.Balances["GM"] = 120, wrapTransport: network.Wrap, at: "2026-01-06T10:00:00Z", events: [], expectsErrors: true);
        ChangeNameWithFailures(game, network, isCarriedOut: false, canSay: false);
        network.Mend();
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["GM"] = 7);

        game.ComeBackAt("2026-01-06T18:00:00Z");
        game.RunUntil(() => game.Router.popUps.FindShown()?.id == RefusedGoodsLayout.ID, 30f);
        Assert.Equal(("Ada", 7L), (game.Player.DisplayName, game.Player.GetGems()));
    }

    private static AvatarSelectionPopup ChangeNameWithFailures(PlayedBoard game, Backend.FaultyNetwork network, bool isCarriedOut, bool canSay)
    {
        Choose(game, "Ada");
        game.RunUntilIdle();
        network.FailOver("UpdateProfile", isCarriedOut, canSay);
        AvatarSelectionPopup popup = Choose(game, "Zoe");
        game.RunUntil(game.Sees<ConfirmationItemPopUp>);
        game.Run(0.5f);
        game.Click(game.Find<ConfirmationItemPopUp>().finalFinishButton);
        game.RunUntil(() => popup.genericErrorPopup.SceneObject.IsActiveInScene || !popup.SceneObject.IsActive, 90f);
        game.Run(1f);
        return popup;
    }

    private static AvatarSelectionPopup Open(PlayedBoard game)
    {
        if (!game.Router.mainMenu.panel.SceneObject.IsActiveInScene)
            game.Click(game.Router.mainMenu.menuButton);
        game.Run(0.5f);
        game.Click(game.Router.mainMenu.panel.playerAvatar);
        game.RunUntil(game.Sees<AvatarSelectionPopup>);
        game.Run(0.5f);
        return game.Find<AvatarSelectionPopup>();
    }

    private static AvatarSelectionPopup Choose(PlayedBoard game, string name, AvatarSelectionPopup? popup = null)
    {
        popup ??= Open(game);
        popup.nameInput.Text = "";
        game.Type(popup.nameInput, name);
        game.Click(popup.buy);
        game.Run(0.5f);
        return popup;
    }
}
