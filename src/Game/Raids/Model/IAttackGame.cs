using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>An attack as its screen knows it: one shot at one building.</summary>
public interface IAttackGame : ISocial
{
    /// <summary>Whether the opponent's island can be attacked now. If not, another opponent has to be found.</summary>
    bool IsAvailable { get; }

    /// <summary>The opponent's buildings, in their current state.</summary>
    IReadOnlyList<IPlayerIslandItem> list { get; }
    IReadOnlyList<OtherPlayerInfo> friendsList { get; }

    /// <summary>Players who have raided this player.</summary>
    IReadOnlyList<OtherPlayerInfo> revengeList { get; }

    /// <summary>Whether the player can switch to another opponent.</summary>
    bool LeadsElsewhere { get; }

    /// <summary>The only building that a tutorial lets the player choose; null outside of tutorials.</summary>
    string? TutorialAttackableItem { get; }

    /// <summary>The coins for a hit, and for a shot that a shield stops, for a bet of 1.</summary>
    int SuccessPrize { get; }
    int FailPrize { get; }

    /// <summary>How this opponent was chosen, for the reports. The next opponent of the same attack inherits it.</summary>
    AttackSource Source { get; set; }

    /// <summary>Shoots. After a failure the player can shoot again, because the server carries out only one shot.</summary>
    Task<AttackState> PlayTurn(string itemId);

    /// <summary>Reports what the player does on the screen: <c>Report("friend_tab_clicked")</c>.</summary>
    void Report(string happening);
}
