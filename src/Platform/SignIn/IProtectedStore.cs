namespace Kestrane.Platform;

/// <summary>Stores small secrets in encrypted form, so that only this game can read them. Changes are saved at once.</summary>
public interface IProtectedStore
{
    /// <summary>Returns the secret; an empty text if there is none.</summary>
    string Read(string key);
    void Write(string key, string value);
    void Delete(string key);
}
