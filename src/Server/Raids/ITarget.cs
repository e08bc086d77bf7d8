namespace Kestrane.Server;

/// <summary>The opponent in a raid: a player or a neighbour, in their present state.</summary>
internal interface ITarget
{
    string Id { get; }
    string Name { get; }
    string Avatar { get; }
    string Character { get; }
    int Level { get; }

    /// <summary>The kind of opponent, for the game's analytics.</summary>
    string Kind { get; }

    /// <summary>Whether the target can be raided now.</summary>
    bool IsOpen(string raid);

    /// <summary>The buildings on the present island.</summary>
    List<BuildingReply> Buildings { get; }

    bool HasShield { get; }

    /// <summary>Breaks a building that isn't broken, or uses up the target's shield.</summary>
    void Attack(Raider raider, string building);

    /// <summary>Takes coins from the target, but not more than the raider has got.</summary>
    void Rob(Raider raider, long got);
}
