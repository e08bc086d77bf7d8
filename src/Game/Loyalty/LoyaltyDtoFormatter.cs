using Jorn.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reads and writes the loyalty program's JSON in the same way as that of the game's server. An empty answer is an error.</summary>
internal sealed class LoyaltyDtoFormatter : IDtoFormatter
{
    public string Serialize(object? value) => Json.Write(value);
    public T Deserialize<T>(string value) => (T)Deserialize(typeof(T), value);
    public T Cast<T>(object objectToCast) => Deserialize<T>(Serialize(objectToCast));

    public object Deserialize(Type type, string value) =>
        (string.IsNullOrWhiteSpace(value) ? null : Json.Read(type, value))
            ?? throw new DtoFormatterException($"There is no {type.Name} in \"{value}\".");
}
