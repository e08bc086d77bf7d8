namespace Vantry;

public interface IJsonFormatter
{
    string Serialize(object value);
    T Deserialize<T>(string value);
}
