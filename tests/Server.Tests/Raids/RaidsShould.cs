/*
 * Checks that raids by a player are offered, opened and paid correctly, above all that each is
 * paid once, at the bet of its turn, whatever the game repeats, loses or makes up. Every test
 * starts with its own server and one raider. Most read the coins after the setup, play the raid
 * through RaidingPlayer and compare the gain with the prize announced in the offer. A raid earns
 * coins only if a turn has revealed it, so Reveal appears wherever payment is expected, and its
 * place before or after Find is part of what is tested.
 */
using System.Text.Json;

namespace Kestrane.Server.Tests;

public sealed class RaidsShould : IAsyncLifetime
{
    private const string ATTACK = "Attack", STEAL = "Steal";
    /// <summary>
    /// A bet other than 1 makes a forgotten multiplication show up in the sums.
    /// </summary>
    private const int COIN_VALUE = 350, BET = 3;

    private RunningServer server = null!;
    private RaidingPlayer raider = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        raider = await RaidingPlayer.Join(server);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>Raids may follow each other directly, and the first attack would leave little to break for the next one.</summary>
    [Fact]
    public async Task FindAnotherOpponentEachTime()
    {
        var opponents = new List<string>();
        for (int i = 0; i < 12; i++)
            opponents.Add(RaidingPlayer.Text((await raider.Find(ATTACK)).GetProperty("opponent"), "id"));
        // Slides a window of five over the twelve searches, from 0 to 4 up to 7 to 11, so an
        // opponent may return after four others at the earliest.
        Assert.All(Enumerable.Range(0, 8), i => Assert.Equal(5, opponents.Skip(i).Take(5).Distinct().Count()));
    }

    [Fact]
    public async Task OfferOtherIslandsToAPlayerWithoutFriends()
    {
        JsonElement[] others = [.. (await raider.Find(ATTACK)).GetProperty("attack_facebook_friends").EnumerateArray()];
        // The list of friends is filled with made-up players, while GetFriends below still reports
        // none.
        Assert.All(others, other => Assert.True(other.GetProperty("isMadeUp").GetBoolean()));
        string chosen = RaidingPlayer.Text(others[^1], "id");
        JsonElement attack = await raider.Player.Call<JsonElement>("FindSpecificAttackMatch", new { opponentId = chosen });
        Assert.Equal(chosen, RaidingPlayer.Text(attack.GetProperty("opponent"), "id"));
        Assert.Equal("[]", await raider.Player.Call("GetFriends"));
    }

    /// <summary>The player may reach the pillar hours after the server has chosen the raid, and the game never asks for the raid again.</summary>
    [Fact]
    public async Task PayOnceAcrossRestartsAndRepeats()
    {
        // Both raids are found before the restart and the nine hours, so they must outlast both to
        // be opened later.
        JsonElement attack = await raider.Find(ATTACK), steal = await raider.Find(STEAL);
        await server.Restart();
        server.Clock.Advance(TimeSpan.FromHours(9));

        await raider.Reveal(ATTACK, BET);
        long before = await raider.Coins;
        string match = await raider.Open(attack, "attack");
        await server.Restart();
        (long result, JsonElement reply) = await raider.Shoot(match, RaidingPlayer.Standing(attack), BET, "shot");
        // A hit is worth 30 * 350 = 10,500 and a failure 6 * 350 = 2,100, so at bet 3 the player
        // gets 31,500 or 6,300. The shield of the opponent decides which, hence the test accepts
        // both.
        int prize = attack.GetProperty(result == 1 ? "success_prize" : "fail_prize").GetInt32();
        Assert.Equal((result == 1 ? 30 : 6) * COIN_VALUE, prize);
        Assert.Equal(before + BET * prize, await raider.Coins);
        Assert.Equal("shot", RaidingPlayer.Text(reply, "Message_Id"));

        // First the same message again, then a new one for the same match: neither the message id
        // nor a fresh shot may earn a second prize.
        await raider.Shoot(match, RaidingPlayer.Standing(attack), BET, "shot");
        await raider.Shoot(match, RaidingPlayer.Standing(attack), BET, "another shot");
        Assert.Equal(4, (await raider.Close(match)).Operation);
        Assert.Equal(before + BET * prize, await raider.Coins);

        await raider.Reveal(STEAL, BET);
        before = await raider.Coins;
        match = await raider.Open(steal, "steal");
        // The same for a steal: a repeated end and a late one with its own id add nothing to the
        // first.
        await raider.Close(match, BET, "end");
        await raider.Close(match, BET, "end");
        await raider.Close(match, BET, "late end");
        Assert.Equal(before + BET * RaidingPlayer.Walk(steal), await raider.Coins);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task PayAStealWhoseEndNeverCame(bool comesBack)
    {
        await raider.Reveal(STEAL, BET);
        JsonElement steal = await raider.Find(STEAL);
        string match = await raider.Open(steal, "steal");
        long before = await raider.Coins;

        // No end has been sent so far. Either the next login or the next turn must pay the steal
        // in full, and the end that arrives afterwards must add nothing.
        if (comesBack)
            await server.Change(raider.Player, record => server.Get<Logins>().Start(record, false, []));
        else
            await raider.Reveal("empty_collectable");
        await raider.Close(match, BET);
        Assert.Equal(before + BET * RaidingPlayer.Walk(steal), await raider.Coins);
    }

    /// <param name="hasMatch">The game can still reach the match; otherwise it ends the steal with a call.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(0, false)]
    [InlineData(1, false)]
    public async Task PayTheBoxesThatWereOpenedByAThiefWhoLeaves(int opened, bool hasMatch)
    {
        await raider.Reveal(STEAL, BET);
        JsonElement steal = await raider.Find(STEAL);
        string match = await raider.Open(steal, "steal");
        long before = await raider.Coins;
        // A game without the match reports its count by this call first, and the message below
        // then comes too late. Otherwise the message is the first report.
        if (!hasMatch)
            await raider.Player.Call("EndSteal", new { Match = match, Count = opened });
        await raider.Send(match, 4, new { bet = BET, is_bet_version = true, lite_mode = false, opened_boxes = opened, messageId = "home" });
        // Claims nine boxes after the steal has been settled, which must not raise the pay.
        await raider.Player.Call("EndSteal", new { Match = match, Count = 9 });
        // The minimum plus the boxes that were opened: none for 0, the first one for 1. The bet
        // multiplies the whole sum.
        long bank = steal.GetProperty("minimum_prize").GetInt32()
            + steal.GetProperty("turns").EnumerateArray().Take(opened).Sum(box => box.GetProperty("prize").GetProperty("CN").GetInt32());
        Assert.Equal(before + BET * bank, await raider.Coins);
    }

    [Fact]
    public async Task PayNoBoxesToAThiefWhoseGameCouldntReadTheMatch()
    {
        await raider.Reveal(STEAL, BET);
        JsonElement steal = await raider.Find(STEAL);
        await raider.Open(steal, "steal");
        long before = await raider.Coins;
        // This text is no match id, so the call can't name its steal. The count of 0 must still
        // hold when the next turn settles it, which leaves the minimum instead of the full walk.
        await raider.Player.Call("EndSteal", new { Match = "{", Count = 0 });
        await raider.Reveal("empty_collectable");
        Assert.Equal(before + BET * steal.GetProperty("minimum_prize").GetInt32(), await raider.Coins);
    }

    /// <summary>
    /// After a restart the game shows the board and doesn't return to the raid, so the server pays it. For a steal it pays what the thief
    /// has before the first box.
    /// </summary>
    [Theory]
    [InlineData(ATTACK, true)]
    [InlineData(ATTACK, false)]
    [InlineData(STEAL, false)]
    public async Task PayARaidThatTheEndOfTheGameHasCutOff(string raid, bool isBegun)
    {
        JsonElement found = await raider.Find(raid);
        await raider.Reveal(raid, BET);
        // Only an attack is opened here. The steal stays unopened, which is why it is worth its
        // minimum, while PayAStealWhoseEndNeverCame opens one and expects the full walk.
        if (isBegun)
            await raider.Open(found, "attack");
        long before = await raider.Coins;

        // The first login pays the raid, and the second must not pay it again.
        for (int start = 0; start < 2; start++)
            await server.Change(raider.Player, record => server.Get<Logins>().Start(record, false, []));
        // Nobody fired a shot, so the offer itself tells the outcome: an opponent with a shield
        // yields the prize for failure, any other the one for success.
        long prize = raid == STEAL ? found.GetProperty("minimum_prize").GetInt32()
            : found.GetProperty(found.GetProperty("has_sheild").GetBoolean() ? "fail_prize" : "success_prize").GetInt32();
        Assert.Equal(before + BET * prize, await raider.Coins);
    }

    [Fact]
    public async Task PayNothingThatWasNotWon()
    {
        // No turn has revealed either raid, so both can be played to the end but earn nothing,
        // however high the bet in the message.
        JsonElement attack = await raider.Find(ATTACK), steal = await raider.Find(STEAL);
        long before = await raider.Coins;
        string stolen = await raider.Open(steal, "steal");
        await raider.Close(stolen, 1000);
        string shot = await raider.Open(attack, "attack");
        (_, JsonElement reply) = await raider.Shoot(shot, RaidingPlayer.Standing(attack), 1000);
        Assert.False(reply.GetProperty("gae_prize_reward").GetProperty("is_granted").GetBoolean());
        Assert.Equal(before, await raider.Coins);

        // A turn pays for its own raid, at its own bet.
        await raider.Reveal(ATTACK, BET);
        before = await raider.Coins;
        // The waiting turn belongs to an attack, so a steal can't use it up or be paid by it.
        await raider.Close(await raider.Open(await raider.Find(STEAL), "steal"));
        Assert.Equal(before, await raider.Coins);
        attack = await raider.Find(ATTACK);
        await raider.Shoot(await raider.Open(attack, "attack"), RaidingPlayer.Standing(attack), 1000);
        // The message claimed a bet of 1000, but the turn was played at 3. The gain must lie
        // between 6 * 350 * 3 = 6,300 and 30 * 350 * 3 = 31,500, whichever way the shot went.
        Assert.InRange(await raider.Coins - before, 6 * COIN_VALUE * BET, 30 * COIN_VALUE * BET);
    }

    [Fact]
    public async Task KeepStrangersOutOfAMatch()
    {
        await raider.Reveal(ATTACK);
        JsonElement attack = await raider.Find(ATTACK);
        string match = await raider.Open(attack, "attack");
        RaidingPlayer stranger = await RaidingPlayer.Join(server);

        // Knowing the match id is not enough to shoot. The owner is refused as well for an
        // operation other than those of the game, here 2, and for a negative bet.
        await Assert.ThrowsAsync<Refusal>(() => stranger.Shoot(match, RaidingPlayer.Standing(attack)));
        await Assert.ThrowsAsync<Refusal>(() => raider.Send(match, 2, new { }));
        await Assert.ThrowsAsync<Refusal>(() => raider.Send(match, 1, new { bet = -5, attackedItem = "x" }));
        Assert.Equal(404, (await stranger.Player.Refused("RecreateMatch", new { match_id = match, match_type = "Attack" })).Status);
        // The two players aren't friends, so one can't pick the other as a target.
        Assert.Equal(404, (await stranger.Player.Refused("FindSpecificAttackMatch", new { opponentId = raider.Player.Id })).Status);
        // The refusals have left the match intact for its owner.
        Assert.Equal(match, await raider.Player.Call("RecreateMatch", new { match_id = match, match_type = "Attack" }));
    }

    [Fact]
    public async Task AskForAnotherTargetWhereNothingCanBeHit()
    {
        await raider.Reveal(ATTACK);
        JsonElement attack = await raider.Find(ATTACK);
        string opponent = RaidingPlayer.Text(attack.GetProperty("opponent"), "id");
        string[] buildings = [.. attack.GetProperty("island_items").EnumerateArray().Select(item => RaidingPlayer.Text(item, "id"))];
        string match = await raider.Open(attack, "attack");
        // Answer 5 is for a building that the island doesn't have, and 6 below for one that is
        // already broken.
        Assert.Equal(5, (await raider.Shoot(match, "island_1_item_99")).Operation);

        // Marks every building of the opponent as broken at the present time, after the match was
        // opened, so the offer the game holds is out of date.
        await server.Change(raider.Player, record => record.Write(
            "neighbour", opponent, new NeighbourHome.State(buildings.ToDictionary(id => id, _ => server.Clock.GetUtcNow()))));
        Assert.Equal(6, (await raider.Shoot(match, buildings[0])).Operation);
        JsonElement again = await raider.Player.Call<JsonElement>("FindSpecificAttackMatch", new { opponentId = opponent });
        Assert.False(again.GetProperty("is_available").GetBoolean());

        // The turn's raid hasn't been played yet.
        long before = await raider.Coins;
        // The two failed shots must not have used up the turn, so a new attack still pays.
        attack = await raider.Find(ATTACK);
        await raider.Shoot(await raider.Open(attack, "attack"), RaidingPlayer.Standing(attack));
        Assert.True(await raider.Coins > before);
    }

    /// <summary>A player with much energy breaks more in an evening than neighbours repair overnight.</summary>
    [Fact]
    public async Task FindATargetWhereAllIslandsAreRuins()
    {
        string[] neighbours = await server.Look(raider.Player, record =>
            server.Get<Neighbours>().Near(record.Level, 30).Select(home => home.Id).ToArray());
        await server.Change(raider.Player, record =>
        {
            // Breaks all that each nearby neighbour has built, as this player sees it. The state
            // is kept in the player's own record, so other players' neighbours are untouched.
            foreach (string id in neighbours)
                record.Write("neighbour", id, new NeighbourHome.State(server.Get<Neighbours>().HomeOf(server.Get<Neighbours>().Find(id)!, record)
                    .Buildings.ToDictionary(building => building.Id, _ => server.Clock.GetUtcNow())));
        });
        Assert.True((await raider.Find(ATTACK)).GetProperty("is_available").GetBoolean());
    }

    /// <summary>
    /// Only two neighbours live on each level, and the content keeps all other players away. The neighbours have no shields, and thieves
    /// take everything.
    /// </summary>
    [Fact]
    public async Task GoOnWithFewNeighbours()
    {
        // The replacements work on the exact text of the content. If its wording or a number
        // changes, they silently do nothing and the test runs with the normal settings.
        await using RunningServer lonely = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"levelsAway\": 3", "\"levelsAway\": 0", StringComparison.Ordinal)
            .Replace("\"daysPerShield\": 4", "\"daysPerShield\": 0", StringComparison.Ordinal)
            .Replace("\"stolenPart\": 0.05", "\"stolenPart\": 5", StringComparison.Ordinal));
        RaidingPlayer visitor = await RaidingPlayer.Join(lonely, level: 7);
        // Six searches with only two neighbours on the level must repeat opponents rather than
        // fail or leave the level.
        foreach (string raid in (string[])[ATTACK, STEAL, ATTACK, STEAL, ATTACK, STEAL])
            Assert.Equal(7, (await visitor.Find(raid)).GetProperty("opponent").GetProperty("level").GetInt32());

        // A small balance against a stolen part of 5, more than the whole, checks that a theft
        // still goes through when it asks for more than there is.
        await lonely.Change(visitor.Player, record => record.Balances.Add("CN", 100));
        await visitor.Reveal(ATTACK);
        // One login a day for four days gives the neighbours several absences that are long enough
        // for a raid.
        for (int day = 0; day < 4; day++)
        {
            lonely.Clock.Advance(TimeSpan.FromDays(1));
            await lonely.Change(visitor.Player, record => lonely.Get<Logins>().Start(record, false, []));
        }
        Assert.Contains(await lonely.Look(visitor.Player, Hardships.Of), blow => blow.Coins > 0);
    }

    /// <summary>
    /// The game may ask for a raid that the server has forgotten. If the server refused, the player would be stuck at the pillar for good.
    /// </summary>
    [Fact]
    public async Task OpenARaidThatTheServerHasForgotten()
    {
        await raider.Reveal(STEAL);
        // The id belongs to no raid the server knows, yet it must answer with a match that can be
        // closed in the usual way.
        string match = await raider.Player.Call("CreateMatch", new { match_id = "long gone", match_type = "steal" });
        Assert.Equal(4, (await raider.Close(match)).Operation);
    }

    /// <summary>The game is told the content of all boxes in advance, so a new search must not bring better ones.</summary>
    [Fact]
    public async Task NotOfferBetterStealsWhenAskedAgain()
    {
        string first = RaidingPlayer.Text(await raider.Find(STEAL), "match_id");
        Assert.Equal(first, RaidingPlayer.Text(await raider.Find(STEAL), "match_id"));

        // Invented match ids don't bring other boxes either.
        for (int i = 0; i < 3; i++)
            Assert.Equal(first, await raider.Player.Call("CreateMatch", new { match_id = $"made up {i}", match_type = "steal" }));

        // Neither does a steal from an opponent of the player's choice.
        JsonElement before = await raider.Find(STEAL);
        // Being robbed makes this neighbour a possible target for revenge, which the call below
        // needs.
        await server.Change(raider.Player, record => server.Get<Hardships>().Rob(
            record, new Raider("neighbour_02", "Otto", "bear"), server.Clock.GetUtcNow()));
        JsonElement revenge = await raider.Player.Call<JsonElement>("FindSpecificStealMatch", new { opponentId = "neighbour_02" });
        Assert.Equal("Otto", RaidingPlayer.Text(revenge.GetProperty("opponent"), "name"));
        // Another opponent, but the same boxes: choosing the victim must not bring a new draw.
        Assert.Equal(RaidingPlayer.Walk(before), RaidingPlayer.Walk(revenge));

        // Two steals now lie ahead in the queue, so a second one may be offered. Further searches
        // go back and forth between these two and bring no third.
        await server.Change(raider.Player, record => record.Write("outcomes", "usual", new OutcomeQueue([STEAL, "sog", STEAL], [])));
        string second = RaidingPlayer.Text(await raider.Find(STEAL), "match_id");
        Assert.NotEqual(first, second);
        Assert.Equal([first, second], [
            RaidingPlayer.Text(await raider.Find(STEAL), "match_id"), RaidingPlayer.Text(await raider.Find(STEAL), "match_id")]);
    }

    /// <summary>The boxes are known before they are opened, so any way to another steal would be a way to the jackpot.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task PayForTheStealThatWasBegunFirst(bool hasTurn)
    {
        if (hasTurn)
            await raider.Reveal(STEAL, BET);
        JsonElement first = await raider.Find(STEAL);
        string match = await raider.Open(first, "steal");
        // Without a turn the steal is played to its end unpaid, so its boxes are known to the
        // player before the turn comes.
        if (!hasTurn)
            await raider.Close(match);

        // Many other searches try to push the steal out of the server's memory.
        for (int i = 0; i < 50; i++)
            await raider.Find(ATTACK);
        JsonElement second = await raider.Find(STEAL);
        if (!hasTurn)
        {
            // Even after its end the unpaid steal is offered again, so the turn that comes now is
            // paid with boxes already seen.
            Assert.Equal(match, RaidingPlayer.Text(second, "match_id"));
            await raider.Reveal(STEAL, BET);
        }

        long before = await raider.Coins;
        // Whatever the second search returned, opening it leads back to the first match, and so
        // does an invented id.
        Assert.Equal(match, await raider.Open(second, "steal"));
        Assert.Equal(match, await raider.Player.Call("CreateMatch", new { match_id = "made up", match_type = "steal" }));
        await raider.Close(match, BET);
        Assert.Equal(before + BET * RaidingPlayer.Walk(first), await raider.Coins);
    }

    /// <summary>With one prize too few in the answer the game's board hangs.</summary>
    [Fact]
    public async Task BringOnePrizeForEachStopOfTheMissionBar()
    {
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 4, 12, 0, 0, TimeSpan.Zero));
        await raider.Player.Pull(["Gae"], "AppLoad");
        await raider.Reveal(ATTACK, 100);
        JsonElement attack = await raider.Find(ATTACK);
        (long result, JsonElement reply) = await raider.Shoot(await raider.Open(attack, "attack"), RaidingPlayer.Standing(attack), 100);

        // The first mission has milestones at 140 and 280 and its goal at 400; the next one has 600, 820 and 1,000.
        JsonElement bar = reply.GetProperty("gae_prize_reward");
        Assert.True(bar.GetProperty("is_granted").GetBoolean());
        // A hit fills both missions with their three stops each and so brings six prizes; a failed
        // attack fills only the first and brings three.
        Assert.Equal(result == 1 ? 6 : 3, bar.GetProperty("bundles").GetArrayLength());
        Assert.False(reply.GetProperty("tournament_a_prize_reward").GetProperty("is_granted").GetBoolean());
    }
}
