namespace Kestrane.Platform;

/// <summary>Small secrets, encrypted and readable by this game only. Each change is kept at once.</summary>
public interface IProtectedStore
{
    /// <summary>Returns an empty text when there is none.</summary>
    string Read(string key);
    void Write(string key, string value);
    void Delete(string key);
}
