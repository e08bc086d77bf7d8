namespace Kestrane.Tolvik;

/// <summary>What has become of a request to build together.</summary>
public enum RequestResponse
{
    Success,

    /// <summary>One of the two has no room for another house.</summary>
    ValidationError,

    /// <summary>It has been taken back.</summary>
    NoPendingRequest
}
