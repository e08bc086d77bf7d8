namespace Kestrane.Server;

/// <summary>
/// Makes a method callable by the game under a name, or under several. The method takes the caller's <see cref="PlayerSession"/> and, if
/// needed, a request record. A returned text is sent as it is, void as "", and any other result as JSON. The whole call is one transaction.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ProcedureAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
