using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>An attack as its screen knows it: one shot at one building.</summary>
public interface IAttackGame : ISocial
{
    /// <summary>Their island can be attacked now. If not, somebody else has to be found.</summary>
    bool IsAvailable { get; }

    /// <summary>Their buildings, always as they are now.</summary>
    IReadOnlyList<IPlayerIslandItem> list { get; }
    IReadOnlyList<OtherPlayerInfo> friendsList { get; }

    /// <summary>Who has raided the player.</summary>
    IReadOnlyList<OtherPlayerInfo> revengeList { get; }

    /// <summary>The player may go to somebody else's island instead.</summary>
    bool LeadsElsewhere { get; }

    /// <summary>The only building that a tutorial lets the player choose; missing outside of it.</summary>
    string? TutorialAttackableItem { get; }

    /// <summary>Coins for a hit and for one that a shield stops, for a bet of 1.</summary>
    int SuccessPrize { get; }
    int FailPrize { get; }

    /// <summary>How this target was chosen, for the reports. Another target takes it over.</summary>
    AttackSource Source { get; set; }

    /// <summary>Shoots. When that fails, the player can shoot again: the server acts once.</summary>
    Task<AttackState> PlayTurn(string itemId);

    /// <summary>Reports what the player does on the screen: <c>Report("friend_tab_clicked")</c>.</summary>
    void Report(string happening);
}
