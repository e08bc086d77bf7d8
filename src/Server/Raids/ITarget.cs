namespace Kestrane.Server;

/// <summary>Somebody who can be raided, a player or a made-up islander, as the raider finds them now.</summary>
internal interface ITarget
{
    string Id { get; }
    string Name { get; }
    string Avatar { get; }
    string Character { get; }
    int Level { get; }

    /// <summary>What sort of opponent it is, for the game's records.</summary>
    string Kind { get; }

    /// <summary>Whether somebody may come now at all.</summary>
    bool IsOpen(string raid);

    /// <summary>What is built on the present island.</summary>
    List<BuildingReply> Buildings { get; }

    bool HasShield { get; }

    /// <summary>Breaks a building that stands, or uses up the shield that they hold.</summary>
    void Attack(Raider raider, string building);

    /// <summary>They lose some of their own; what the raider gets doesn't depend on it.</summary>
    void Rob(Raider raider);
}
