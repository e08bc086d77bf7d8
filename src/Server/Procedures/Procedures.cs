using System.Reflection;

namespace Kestrane.Server;

/// <summary>Finds and runs the methods with a <see cref="ProcedureAttribute"/>.</summary>
internal sealed class Procedures
{
    private readonly Dictionary<string, Procedure> byName = [];
    private readonly StoredAnswers answers;

    public Procedures(Features features, StoredAnswers answers)
    {
        this.answers = answers;
        foreach (Type type in features.Classes)
        {
            var feature = new Lazy<object>(() => features.Get(type));
            foreach (MethodInfo method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
            {
                foreach (ProcedureAttribute procedure in method.GetCustomAttributes<ProcedureAttribute>())
                {
                    if (!byName.TryAdd(procedure.Name, new Procedure(method, feature)))
                        throw new InvalidOperationException($"Two classes answer {procedure.Name}; one of them is {type.Name}");
                }
            }
        }
    }

    /// <summary>Runs a call. One with a key is run once for that key.</summary>
    public Answer Run(PlayerSession player, string name, string payload, string? key) =>
        byName.TryGetValue(name, out Procedure? procedure)
            ? answers.Once(player, name, key, () => new Answer(200, procedure.Run(player, payload)))
            : throw NotFound();

    public static Refusal NotFound() => Refusal.NotFound("The procedure doesn't exist");
}
