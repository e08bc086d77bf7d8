using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>The outcomes on the pillars in their order, and the raids among them. Members have the server's names.</summary>
public class TutorialScript
{
    private const string RAID = "social";

    public List<StateList> states = [];

    /// <summary>The last level on which the server's tutorial runs.</summary>
    public int maxLevel;

    /// <summary>The raids, in the order in which they come up.</summary>
    public List<ScriptedAttack> attacks = [];
    public List<ScriptedSteal> steals = [];

    /// <summary>Creates a step's outcome. Null for an outcome that this game doesn't know.</summary>
    /// <param name="step">The outcome's step in the script.</param>
    /// <param name="play">Makes a raid playable.</param>
    public IBucketItem? Make(int step, State outcome, Collectables collectables, Func<Raid, IPlayedItem> play, TimeProvider clock) =>
        outcome.type == RAID ? play(MakeRaid(step, outcome.id, clock)) : collectables.ById(outcome.id);

    private Raid MakeRaid(int step, string id, TimeProvider clock)
    {
        int number = states.Take(step).SelectMany(state => state.stateList).Count(outcome => outcome.id == id);
        return id == OutcomeIds.ATTACK ? new TutorialAttackGame(attacks[number]) : new TutorialStealGame(steals[number], clock);
    }
}

/// <summary>An attack whose result the script determines, whichever building is hit.</summary>
public sealed class ScriptedAttack
{
    public OpponentRecord opponent = new("", null, 1);
    public string opponent_type = "";
    public List<PlayerIslandItemRecord> island_items = [];
    public bool has_sheild;

    /// <summary>Coins for a hit and for one that a shield stops, for a bet of 1.</summary>
    public int success_prize, fail_prize;
}

public sealed class ScriptedSteal
{
    public OpponentRecord opponent = new("", null, 1);
    public string opponent_type = "";

    /// <summary>Coins of the jackpot, and those from the start, for a bet of 1.</summary>
    public int potential_prize, minimum_prize;
    public List<ScriptedBox> turns = [];
}

public sealed class ScriptedBox
{
    public string id = "";
    public int prize;
}
