using System.Reflection;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

public sealed record ServerOptions
{
    /// <summary>Holds the database and, beside it, the secrets.</summary>
    public required string DataFolder { get; init; }

    /// <summary>0 takes a free port.</summary>
    public int Port { get; init; }

    /// <summary>Also answers calls that developers skip parts of the game with. Never on a server where others play.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Accepts purchases that are paid with trial money, without a check. Never on a server where others play.</summary>
    public bool TakesTrialMoney { get; init; }

    /// <summary>Other people play on this server, and could flood it with new players.</summary>
    public bool IsShared { get; init; }

    /// <summary>Replaces the key made at the first start.</summary>
    public string? Key { get; init; }

    /// <summary>The game's time. Tokens always live on the system's clock, because the game checks them against it.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>A fixed seed for all chance. Never on a server where others play: with the seed, players could foresee what they win.</summary>
    internal int? Luck { get; init; }

    public SocialTokenCheck SocialTokens { get; init; } = _ => false;

    /// <summary>Receives logged failures; without a provider they go to the console.</summary>
    public ILoggerProvider? Log { get; init; }

    /// <summary>The assemblies that are searched for procedures, login steps and match hosts.</summary>
    internal Assembly[] Assemblies { get; init; } = [typeof(ServerOptions).Assembly];

    /// <summary>Levels, prices, events and all else that is written. What is broken in another folder than the server's own is left out.</summary>
    public string ContentFolder { get; init; } = OWN_CONTENT;

    internal static readonly string OWN_CONTENT = Path.Combine(AppContext.BaseDirectory, "Content");
}
