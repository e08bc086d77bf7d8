/*
 * Keeps the state of an attack, from the found island to the result of the shot. PlayTurn notes
 * the building, tells listeners, sends a report and then waits for the subclass's Shoot. The
 * result it stores decides success, prize and the values in later reports.
 */
using Kestrane.Ombrix;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>An attack: a shot at a building of an opponent's island. Subclasses decide how it ends, by the server or by a script.</summary>
public abstract class AttackGames(Client? client, AttackData data)
    : Raid(client, data.match_id, OutcomeIds.ATTACK, data.opponent, data.opponent_type), IAttackGame
{
    private readonly List<RaidedItem> items = [.. data.island_items.Select(item => new RaidedItem(item))];

    public IReadOnlyList<IPlayerIslandItem> list => items;
    public IReadOnlyList<OtherPlayerInfo> revengeList => field ??= [.. data.attackers.Select(player => new OtherPlayerInfo(player))];
    public IReadOnlyList<OtherPlayerInfo> friendsList =>
        field ??= [.. data.attack_facebook_friends.Select(player => new OtherPlayerInfo(player))];

    /// <summary>
    /// One building that is completed and not broken is enough. The check reads the current state,
    /// so it turns false once Break has hit the last one.
    /// </summary>
    public bool IsAvailable => data.is_available && items.Exists(item => item.GetIsCompleted() && !item.GetIsBroken());
    public bool HasShield => data.has_sheild;
    public virtual bool LeadsElsewhere => true;
    public virtual string? TutorialAttackableItem => null;
    public int SuccessPrize => data.success_prize;
    public int FailPrize => data.fail_prize;
    public AttackSource Source { get; set; }

    /// <summary>The id of the building that was shot at; empty before the shot.</summary>
    public string AttackedItem { get; private set; } = "";
    public AttackState AttackResult { get; private set; }

    /// <summary>The player has shot, but the result never arrived.</summary>
    public override bool IsUnsure => AttackedItem != "" && AttackResult == AttackState.JoinMatch;

    public override bool GetSuccess() => AttackResult == AttackState.HitIslandItem;

    /// <summary>
    /// Results other than a hit or a shield earn nothing, which includes the time before the reply.
    /// </summary>
    public override long GetPrize() => AttackResult switch
    {
        AttackState.HitIslandItem => SuccessPrize,
        AttackState.HitShield => FailPrize,
        _ => 0
    };

    public async Task<AttackState> PlayTurn(string itemId)
    {
        // The id is set before the wait. If Shoot fails, the result is still JoinMatch, and the
        // two together make IsUnsure true.
        AttackedItem = itemId;
        TellTurn();
        Report("attacked_item_clicked");
        AttackResult = await Shoot(itemId);
        // A shield leaves the building whole. An id that isn't in the list changes nothing here.
        if (GetSuccess())
            items.Find(item => item.Id == itemId)?.Break();
        return AttackResult;
    }

    /// <summary>
    /// The prize is sent for a bet of 1 and also multiplied by the bet: 500 coins at a bet of 3
    /// give 1500.
    /// </summary>
    public override void Report(string happening) => Send(Id, happening,
        ("attack_user_type", OpponentType), ("coins_reward", GetPrize()), ("attack_result", (int)AttackResult),
        ("attacked_island", Opponent.level), ("attacked_item", AttackedItem), ("attack_name", Opponent.name),
        ("attack_userid", Opponent.id), ("current_bet", Terms.Bet), ("attack_balance_bet", Terms.Bet * GetPrize()),
        ("attack_source", (int)Source));

    public override IEnumerable<(string Key, object? Value)> Describe() =>
    [
        ("attack_userId", Opponent.id), ("attack_target_level", Opponent.level), ("attack_user_type", OpponentType),
        ("attack_result", (int)AttackResult), ("attack_reward", GetPrize())
    ];

    protected abstract Task<AttackState> Shoot(string itemId);
}
