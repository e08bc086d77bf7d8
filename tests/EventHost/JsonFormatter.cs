using Jorn.Serialization;
using Newtonsoft.Json;

namespace Kestrane.EventHost;

public sealed class JsonFormatter : IDtoFormatter
{
    public string Serialize(object? value) => JsonConvert.SerializeObject(value);
    public T Deserialize<T>(string value) => (T)Deserialize(typeof(T), value);
    public T Cast<T>(object objectToCast) => Deserialize<T>(Serialize(objectToCast));

    public object Deserialize(Type type, string value) =>
        JsonConvert.DeserializeObject(value, type) ?? throw new DtoFormatterException($"There is no {type.Name} in \"{value}\".");
}
