using Jorn.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reads and writes for the loyalty program as the game does for its server.</summary>
internal sealed class LoyaltyDtoFormatter : IDtoFormatter
{
    public string Serialize(object? value) => Json.Write(value);
    public T Deserialize<T>(string value) => Json.Read<T>(value)!;
    public object Deserialize(Type type, string value) => Json.Read(type, value)!;
    public T Cast<T>(object objectToCast) => Deserialize<T>(Serialize(objectToCast));
}
