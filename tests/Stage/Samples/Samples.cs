namespace Kestrane.Stage;

/// <summary>Sample data with which views can be shown and tested without a running game.</summary>
public static class Samples
{
    private static readonly Dictionary<string, MethodInfo> methods =
        (from type in typeof(Samples).Assembly.GetTypes()
         from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
         from sample in method.GetCustomAttributes<SampleAttribute>()
         from view in sample.Views
         select (view, method)).ToDictionary(known => known.view, known => known.method);

    /// <summary>Fills a view with its sample data. A view without any stays as its layout has created it.</summary>
    public static void Fill(string name, Component view)
    {
        if (methods.TryGetValue(name, out MethodInfo? method))
            method.Invoke(null, [view]);
    }
}
