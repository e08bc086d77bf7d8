namespace Jorn.Serialization;

/// <summary>Converts records to text and back. The host provides it.</summary>
public interface IDtoFormatter
{
    string Serialize(object? value);
    T Deserialize<T>(string value);
    object Deserialize(Type type, string value);

    /// <summary>Converts an object that was read without knowing its type.</summary>
    T Cast<T>(object objectToCast);
}
