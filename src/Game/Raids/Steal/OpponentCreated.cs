namespace Kestrane.Ombrix;

/// <summary>The sleeper of a steal has come, and this is their face.</summary>
[Asset(NAME)]
internal sealed class OpponentCreated : GameEvent
{
    public const string NAME = "opponentCreated";
}
