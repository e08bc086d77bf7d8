using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Raids;

public sealed class AttackShould
{
    [Theory]
    [InlineData(1_000_000, true)]
    [InlineData(1, false)]
    public void BringHomeThePrizeOfAShot(int daysPerShield, bool breaks)
    {
        using var game = new AttackingBoard(daysPerShield);
        long before = game.Player.GetCoins();

        game.Sail();
        IslandItemAttack target = game.Targets[0];
        game.Shoot();
        Assert.Equal(breaks, target.isBroken);
        double shown = game.Screen.score.counter.Value;
        game.GoHome();

        Assert.True(shown > 0);
        Assert.Equal(shown, game.Player.GetCoins() - before);
        game.AssertEqualBooks();

        game.Sail();
        game.Shoot();
        game.GoHome();
        game.AssertEqualBooks();
    }

    /// <summary>Whoever comes to the island later sees it, too.</summary>
    [Fact]
    public void LeaveTheAttackersNameAtTheRuin()
    {
        using var game = new AttackingBoard();
        string name = game.Player.DisplayName;
        Assert.NotEmpty(name);
        game.Sail();
        TakeRevenge(game);
        IslandItemAttack target = game.Targets[0];
        game.Shoot();
        Assert.Equal(name, target.attacker.name.Text);

        game.GoHome();
        game.Sail();
        TakeRevenge(game);
        Assert.Equal(name, game.Screen.stage.Island!.Items.Single(item => item.isBroken).attacker.name.Text);
    }

    [Fact]
    public void TakeOneShotHoweverOftenBuildingsArePressed()
    {
        using var game = new AttackingBoard();
        game.Sail();
        IslandItemAttack[] targets = game.Targets;
        foreach (IslandItemAttack target in (IslandItemAttack[])[.. targets, .. targets])
            target.button.Click();
        game.RunUntil(() => game.Screen.okButton.SceneObject.IsActive);

        Assert.Equal([targets[0]], game.Screen.stage.Island!.Items.Where(item => item.isBroken));
    }

    /// <summary>On every island, each target can be told from the others, and pressed beside them.</summary>
    [Fact]
    public void ShowItsTargetsApart()
    {
        using var game = new AttackingBoard();
        game.Sail();
        for (int level = 1; level <= new IslandsInfo().LastLevel; level++)
        {
            game.Await(game.Screen.stage.Show(level, new SampleAttack(AttackState.HitIslandItem, level, standing: 7).list));
            Transform[] marks = [.. game.Targets.Select(target => target.mark.Transform)];
            Assert.InRange(marks.Length, 5, 7);
            Assert.All(marks.SelectMany((mark, i) => marks.Skip(i + 1).Select(other => (mark, other))), pair =>
                Assert.True(Vector2.Distance(See(pair.mark), See(pair.other)) > GetWidth(pair.mark), $"Targets of island {level} cover each other."));
        }

        float GetWidth(Transform mark) => 2f * Vector2.Distance(See(mark), See(mark, mark.Rect.Size.X / 200f));
        Vector2 See(Transform mark, float aside = 0f) => game.Screen.stage.view.camera.ToWindow(mark.Position + new Vector3(aside, 0f, 0f));
    }

    [Fact]
    public void TakeRevengeOnAnAttacker()
    {
        using var game = new AttackingBoard();
        game.Sail();
        TakeRevenge(game);
        game.Shoot();
        game.GoHome();

        game.AssertEqualBooks();
        Assert.NotNull(game.Server.Look(
            game.Player.GetPlayFabId(), player => player.Read<NeighbourHome.State>("neighbour", AttackingBoard.ATTACKER)));
    }

    /// <summary>
    /// The player has pressed an entry in both lists, so the second list is still open when the island of the first choice is reached.
    /// </summary>
    [Fact]
    public void GoToAnotherIslandThatIsChosenWhileTheCloudsStillOpen()
    {
        using var game = new AttackingBoard();
        game.Sail();
        game.Screen.topPanel.friends.Click();
        game.Screen.topPanel.revenge.Click();
        game.RunUntil(() => FindRow() != null);
        game.Run(0.5f);
        IslandAttack first = game.Screen.stage.Island!;
        game.Click(FindRow()!.attack);
        game.RunUntil(() => game.Screen.stage.Island != first && FindRow() != null);
        game.Run(0.1f);

        string wanted = FindRow()!.textName.Text;
        game.Click(FindRow()!.attack);
        game.Run(4f);
        Assert.Equal($"{wanted}'s island", game.Screen.neighbour.name.Text);
        game.Shoot();
        game.GoHome();
        game.AssertEqualBooks();

        OpponentTab? FindRow() => game.Router.popUps.OpenPopups is [FriendsRevengePopup { SceneObject.IsActive: true } list, ..]
            ? list.SceneObject.GetAllBelow<OpponentTab>().First()
            : null;
    }

    /// <summary>The chosen island may be that of the pillar's own opponent, which was found while its buildings still stood.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SayThatTheChosenIslandCannotBeAttackedAndLeadToAnother(bool isOnPillar)
    {
        using var game = new AttackingBoard(attacks: 1);
        Neighbours neighbours = game.Server.Get<Neighbours>();
        Neighbour chosen = null!;
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            string onPillar = FoundRaid.All(player).Values.Single().Opponent;
            chosen = neighbours.All.First(neighbour => neighbour.Id == onPillar == isOnPillar);
            NeighbourHome home = neighbours.HomeOf(chosen, player);
            foreach (BuildingReply building in home.Buildings)
                home.Attack(new Raider("", "", ""), building.Id);
        });
        game.Managers.Features.Get<Revenge>().OpponentId = chosen.Id;

        game.StartBuilding();
        game.Click(game.WaitFor<PopUp>("emptyPopup").close!);
        game.RunUntil(() => game.Host.Scenes.FindAll<AttackMiniGame>() is [{ stage.Island: not null }]);
        game.Run(3f);
        Assert.NotEqual($"{chosen.Name}'s island", game.Screen.neighbour.name.Text);
        game.Shoot();
        game.GoHome();
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Broken buildings and empty plots can't be attacked, and mustn't cover the button of the last building that stands.
    /// </summary>
    [Fact]
    public void OfferOnlyBuildingsThatStand()
    {
        using var game = new AttackingBoard();
        game.Sail();
        game.Await(game.Screen.stage.Show(level: 8, [.. Enumerable.Range(1, 4).Select(number => new RaidedItem(
            new() { id = $"island_8_item_{number}", completed = true, is_broken = number != 3 }))]));
        game.Run(1f);

        Assert.Equal(game.Targets, game.Screen.stage.Island!.Items.Where(item => item.button.SceneObject.IsActiveInScene));
        Assert.Equal("island_8_item_3", game.Targets.Single().Id);
    }

    /// <summary>A server that is newer than the game may have another island at that level.</summary>
    [Fact]
    public void OfferABuildingThatTheGamesOwnIslandLacks()
    {
        using var game = new AttackingBoard();
        game.Sail();
        game.Await(game.Screen.stage.Show(level: 1, [new RaidedItem(new() { id = "island_1_item_7", completed = true })]));
        Assert.Single(game.Targets);
    }

    /// <summary>Other players have attacked the island after it was shown and before the shot.</summary>
    [Theory]
    [InlineData(1, "ItemDestoryedPopup", true)]
    [InlineData(4, "IslandDestroyedPopup", false)]
    public void LeadToAnotherTargetWhenThisOneIsBroken(int broken, string popup, bool isSameIsland)
    {
        using var game = new AttackingBoard();
        game.Sail();
        game.Click(game.Screen.topPanel.friends);
        string name = game.Server.Get<Neighbours>().Find(AttackingBoard.FRIEND)!.Name;
        game.Click(game.WaitFor<FriendsRevengePopup>("friendsPopup").SceneObject.GetAllBelow<OpponentTab>()
            .Single(row => row.textName.Text == name).attack);
        game.Run(4f);
        string friend = game.Screen.neighbour.name.Text;
        string[] targets = [.. game.Targets.Select(target => target.Id)];
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            NeighbourHome home = game.Server.Get<Neighbours>().HomeOf(game.Server.Get<Neighbours>().Find(AttackingBoard.FRIEND)!, player);
            foreach (string target in targets.Take(broken))
                home.Attack(new Raider("", "", ""), target);
        });

        game.Click(game.Targets[0].mark);
        game.Click(game.WaitFor<PopUp>(popup).close!);
        game.Run(4f);
        Assert.Equal(isSameIsland, game.Screen.neighbour.name.Text == friend);
        game.Shoot();
        game.GoHome();
        game.AssertEqualBooks();
    }

    /// <summary>The server has carried out the attack, but its answer is lost.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LetThePlayerShootAgainOrGoHomeWhenTheConnectionIsLost(bool comesBack)
    {
        // A game that is out of step with the server may skip an outcome, so there are attacks to spare.
        using var game = new AttackingBoard(hasCable: true, attacks: 4) { ExpectsErrors = true };
        game.Sail();
        game.Cable!.EndsSockets = game.Cable.RefusesCalls = true;
        game.Cable.Cut();
        game.Click(game.Targets[0].mark);
        game.RunUntil(() => game.Screen.homeButton.SceneObject.IsActive, 90f);
        game.Cable.EndsSockets = game.Cable.RefusesCalls = false;
        game.Run(1f);

        if (comesBack)
        {
            // The connection may need several attempts to come back.
            game.RunUntil(
                () =>
                {
                    // The last target may have been hit meanwhile.
                    game.Targets.FirstOrDefault()?.button.Click();
                    return game.Screen.okButton.SceneObject.IsActive;
                }, 90f);
            game.Run(1f);
            game.GoHome();
        }
        else
        {
            game.Click(game.Screen.homeButton);
            game.RunUntil(() => !game.Board.IsTurnInProgress, 90f);
        }

        game.AssertEqualBooks();
        game.Sail(pillars: 2);
        game.Shoot();
        game.GoHome();
        game.AssertEqualBooks();
    }

    private static void TakeRevenge(AttackingBoard game)
    {
        game.Click(game.Screen.topPanel.revenge);
        OpponentTab row = game.WaitFor<FriendsRevengePopup>("revengePopup").SceneObject.GetAllBelow<OpponentTab>().Single();
        string wanted = row.textName.Text;

        game.Click(row.attack);
        game.RunUntil(() => game.Screen.neighbour.name.Text == $"{wanted}'s island");
        game.Run(3f);
    }
}
