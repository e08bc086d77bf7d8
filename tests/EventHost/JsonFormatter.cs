using Jorn.Serialization;
using Kestrane.Tarnhold;

namespace Kestrane.EventHost;

/// <summary>Formats events as the game does, for tests that don't use the game.</summary>
public sealed class JsonFormatter : IDtoFormatter
{
    private readonly LoyaltyDtoFormatter game = new();

    public string Serialize(object? value) => game.Serialize(value);
    public T Deserialize<T>(string value) => game.Deserialize<T>(value);
    public object Deserialize(Type type, string value) => game.Deserialize(type, value);
    public T Cast<T>(object objectToCast) => game.Cast<T>(objectToCast);
}
