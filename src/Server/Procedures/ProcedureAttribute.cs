namespace Kestrane.Server;

/// <summary>
/// Makes a method callable by the game under a name, or under several. It takes the caller's <see cref="PlayerSession"/> and, if it needs one,
/// a request record. A text is answered as it is, nothing as "", any other result as JSON. The whole call is one transaction.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ProcedureAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
