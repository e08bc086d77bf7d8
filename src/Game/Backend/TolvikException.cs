namespace Kestrane.Tolvik;

/// <summary>A call to the backend that failed in a way the game can tell apart.</summary>
public sealed class TolvikException(string error, TolvikErrorCode errorCode, Exception? cause = null) : Exception(error, cause)
{
    public readonly TolvikErrorCode error = errorCode;
}
