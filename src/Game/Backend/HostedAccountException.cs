namespace Kestrane.Tolvik;

/// <summary>The hosted account has refused a call.</summary>
public sealed class HostedAccountException(int number, string message) : Exception(message)
{
    public int Number { get; } = number;
}
