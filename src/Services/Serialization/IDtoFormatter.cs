namespace Jorn.Serialization;

/// <summary>Turns records into text and back. The host brings it.</summary>
public interface IDtoFormatter
{
    string Serialize(object? value);
    T Deserialize<T>(string value);
    object Deserialize(Type type, string value);

    /// <summary>Makes a record of something that was read without knowing its type.</summary>
    T Cast<T>(object objectToCast);
}
