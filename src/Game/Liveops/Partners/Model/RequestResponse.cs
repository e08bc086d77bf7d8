namespace Kestrane.Tolvik;

/// <summary>The outcome of a partnership request.</summary>
public enum RequestResponse
{
    Success,

    /// <summary>One of the two players has no room for another house.</summary>
    ValidationError,

    /// <summary>The request has been withdrawn.</summary>
    NoPendingRequest
}
