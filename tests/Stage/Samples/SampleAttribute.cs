namespace Kestrane.Stage;

/// <summary>Marks a static method that fills the view of that name with data, so that it looks as it does in the game.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class SampleAttribute(string view) : Attribute
{
    public string View { get; } = view;
}
