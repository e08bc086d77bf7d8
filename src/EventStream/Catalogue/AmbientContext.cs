namespace Jorn.Events;

/// <summary>Data of the user and the program that can be added to events.</summary>
public interface IAmbientContext
{
    /// <summary>Determines which of the sampled events the user sends.</summary>
    int UserSeed { get; }
    object? GetValue(string key);
}

/// <param name="dynamicValues">The values that are set. The dictionary is used itself, not copied.</param>
public sealed class AmbientContext(IDictionary<string, object?> dynamicValues) : IAmbientContext
{
    private readonly Dictionary<string, Func<object?>> evaluatedValues = [];

    public AmbientContext() : this(new Dictionary<string, object?>())
    {
    }

    public int UserSeed { get; set; }

    /// <summary>A value that was set takes precedence over a function.</summary>
    public object? GetValue(string key) =>
        dynamicValues.TryGetValue(key, out object? value) ? value : evaluatedValues.GetValueOrDefault(key)?.Invoke();

    public void SetValue(string key, object? value) => dynamicValues[key] = value;
    public void SetValueFunc(string key, Func<object?> function) => evaluatedValues[key] = function;

    /// <summary>Removes the value that was set or, when there is none, the function.</summary>
    public bool Clear(string key) => dynamicValues.Remove(key) || evaluatedValues.Remove(key);
}
