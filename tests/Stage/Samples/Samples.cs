namespace Kestrane.Stage;

/// <summary>Sample data for views, for whoever wants to see or test them without a game around them.</summary>
public static class Samples
{
    private static readonly Dictionary<string, MethodInfo> METHODS =
        (from type in typeof(Samples).Assembly.GetTypes()
         from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
         from sample in method.GetCustomAttributes<SampleAttribute>()
         select (sample.View, method)).ToDictionary(known => known.View, known => known.method);

    /// <summary>A view without a sample stays as its layout made it.</summary>
    public static void Fill(string name, Component view)
    {
        if (METHODS.TryGetValue(name, out MethodInfo? method))
            method.Invoke(null, [view]);
    }
}
