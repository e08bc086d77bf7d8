using System.Reflection;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

public sealed record ServerOptions
{
    /// <summary>The folder of the database and the secrets.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The port to listen on; 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Whether developers' calls, which change a player's state, are answered. Never on a server where others play.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Whether purchases with trial money are accepted, without a check. Never on a server where others play.</summary>
    public bool TakesTrialMoney { get; init; }

    /// <summary>Enables the loyalty program, even if the content doesn't.</summary>
    public bool HasLoyaltyProgram { get; init; }

    /// <summary>Whether other people play on this server. The number of new players is limited then.</summary>
    public bool IsShared { get; init; }

    /// <summary>
    /// The header in which a proxy in front of this server names the caller's address. Only for a proxy that sets it itself: limits count by it.
    /// </summary>
    public string? AddressHeader { get; init; }

    /// <summary>The server key. Without it, the server uses the one that it created at its first start.</summary>
    public string? Key { get; init; }

    /// <summary>The game's time. Tokens always use the system's clock, because the game compares their times with it.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>
    /// A fixed seed for everything random. Never on a server where others play: with the seed, players could foresee what they win.
    /// </summary>
    internal int? Luck { get; init; }

    public SocialTokenCheck SocialTokens { get; init; } = _ => false;

    /// <summary>Receives logged failures; without a provider they go to the console.</summary>
    public ILoggerProvider? Log { get; init; }

    /// <summary>The assemblies that are searched for procedures, login steps and match hosts.</summary>
    internal Assembly[] Assemblies { get; init; } = [typeof(ServerOptions).Assembly];

    /// <summary>
    /// The folder with levels, prices, events and all other content. In any folder but the server's own, broken parts are left out.
    /// </summary>
    public string ContentFolder { get; init; } = OwnContent;

    internal static readonly string OwnContent = Path.Combine(AppContext.BaseDirectory, "Content");
}
