namespace Kestrane.Tolvik;

/// <summary>A failed call to the server, with a code for what has gone wrong.</summary>
public sealed class TolvikException(string error, TolvikErrorCode errorCode, Exception? cause = null) : Exception(error, cause)
{
    public readonly TolvikErrorCode error = errorCode;
}
