using System.Reflection;

namespace Kestrane.Server;

/// <summary>Every method of the server that carries a <see cref="ProcedureAttribute"/>, and the road of one call.</summary>
internal sealed class Procedures
{
    /// <summary>So long a player may press "retry" and get the first answer.</summary>
    private static readonly TimeSpan KEEP_REPLIES = TimeSpan.FromDays(1);

    private const int MAX_KEY_LENGTH = 256;

    private readonly Dictionary<string, Procedure> byName = [];
    private readonly TimeProvider clock;

    public Procedures(Features features, TimeProvider clock)
    {
        this.clock = clock;
        foreach (Type type in typeof(Procedures).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false }))
        {
            var feature = new Lazy<object>(() => features.Get(type));
            foreach (MethodInfo method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
            {
                if (method.GetCustomAttribute<ProcedureAttribute>() is ProcedureAttribute procedure)
                    byName.Add(procedure.Name, new Procedure(method, feature));
            }
        }
    }

    /// <summary>
    /// Runs a call once per key. The answer is stored together with what the call has changed, so that a repeat can't
    /// happen to the change without its answer. A call that changed nothing is simply made again: it answers what is true now.
    /// </summary>
    public Answer Run(Store store, PlayerSession player, string name, string payload, string? key)
    {
        if (!byName.TryGetValue(name, out Procedure? procedure))
            throw Refusal.NotFound("The procedure doesn't exist");
        if (string.IsNullOrEmpty(key))
            return new Answer(200, procedure.Run(player, payload));
        if (key.Length > MAX_KEY_LENGTH)
            throw Refusal.Invalid("The idempotency key is too long");

        const string STORED = "SELECT status, code, body FROM replies WHERE player = ?1 AND procedure = ?2 AND key = ?3";
        Answer? stored = store.Rows(STORED, row => new Answer(row.GetInt32(0), row.GetString(2), row.GetInt32(1)), player.Id, name, key)
            .FirstOrDefault();
        if (stored != null)
            return stored;

        long rowsBefore = store.RowsWritten;
        Answer answer;
        try
        {
            answer = new Answer(200, store.Undoable(() => procedure.Run(player, payload)));
            if (store.RowsWritten == rowsBefore)
                return answer;
        }
        catch (Refusal refusal)
        {
            answer = new Answer(refusal.HttpStatus, refusal.Message, refusal.Code);
        }

        long now = clock.GetUtcNow().ToUnixTimeSeconds();
        store.Execute("DELETE FROM replies WHERE at < ?1", now - (long)KEEP_REPLIES.TotalSeconds);
        store.Execute("INSERT INTO replies VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)", player.Id, name, key, now, answer.Status, answer.Code, answer.Text);
        return answer;
    }
}
