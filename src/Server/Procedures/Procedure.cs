using System.Reflection;

namespace Kestrane.Server;

/// <summary>A method that the game can call by name.</summary>
internal sealed class Procedure
{
    private readonly MethodInfo method;
    private readonly Lazy<object> feature;
    private readonly Type? request;

    public Procedure(MethodInfo method, Lazy<object> feature)
    {
        ParameterInfo[] parameters = method.GetParameters();
        if (parameters.Length is 0 or > 2 || parameters[0].ParameterType != typeof(PlayerSession))
            throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} needs a PlayerSession and at most one request");

        this.method = method;
        this.feature = feature;
        request = parameters.Length == 2 ? parameters[1].ParameterType : null;
    }

    public string Run(PlayerSession player, string payload)
    {
        object?[] arguments = request == null ? [player] : [player, Json.ReadRequest(payload, request)];
        object? result = method.Invoke(feature.Value, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return result as string ?? (result == null ? "" : Json.Write(result));
    }
}
