using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public sealed class DiceDaysShould
{
    /// <summary>Refusals are left out: the game notices refused energy only at the next bridge, which may be a long time later.</summary>
    private const Trouble TROUBLE = Trouble.All & ~Trouble.Refusals;

    /// <summary>
    /// The player plays from the invitation to the golden board, with restarts and lost messages. At midnight, game and server must have
    /// the same balances.
    /// </summary>
    [Fact]
    public void KeepEqualBooksUpToTheCakeAndBeyond()
    {
        using var player = new SimulatedPlayer(seed: 5, trouble: TROUBLE, at: "2026-01-13T19:00:00Z", prepare: session =>
        {
            session.Level = 8;
            session.Balances["ST"] = 40;
        });
        List<string> done = [];
        player.OnActed += done.Add;
        player.Server.Change(player.Player.GetPlayFabId(), session =>
        {
            Picnic picnic = player.Server.Get<Picnic>();
            if (picnic.Find(session) is var (run, progress))
                picnic.Save(session, run, progress with { Board = new DiceBoard(Score: picnic.Rules.Goal - 30) });
        });
        player.PlayDays(Length.Of(brief: 1, full: 5));

        Assert.Contains("a throw of the dice", done);
        Assert.True(player.Server.Look(player.Player.GetPlayFabId(), session =>
            player.Server.Get<Picnic>().Find(session) is not (_, { Board.IsGolden: false })));
    }
}
