/*
 * Holds the duels' settings and checks them while Duel is constructed, so duels never start with
 * settings that break these rules. Read stops at the first broken rule with an
 * InvalidDataException that names it. Duel and DuelCheats rely on the checks and don't repeat
 * them.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The configuration of the duels.</summary>
/// <param name="Grand_Prizes">One for each phase.</param>
/// <param name="Strong_Rivals">See <see cref="DuelTerms"/>, also for <c>Strong_Finish</c>.</param>
internal sealed record DuelConfig(
    string Variant, int Target_Wins, int Duel_Duration_Seconds, bool Rest_Enabled, string VcMultipliers_Id, List<DuelStep> Steps,
    List<BundleSet> Grand_Prizes, List<double>? Strong_Rivals = null, double Strong_Finish = DuelTerms.USUAL_FINISH)
{
    /// <exception cref="InvalidDataException">The configuration can't be played.</exception>
    public static DuelConfig Read(JsonNode? written, MissionCheck missions)
    {
        // A missing node deserializes to null, which is refused here.
        DuelConfig config = written.Deserialize<DuelConfig>(Json.Options) ?? throw new InvalidDataException("There is no \"config\"");
        Require(config is { Target_Wins: > 0, Duel_Duration_Seconds: > 0 }, "\"target_wins\" and \"duel_duration_seconds\" have to be above 0");
        // Duel takes the prize at the phase's number, capped at the count, minus 1. Without prizes
        // that index would be -1.
        Require(config.Grand_Prizes.Count > 0, "there are no \"grand_prizes\"");
        Require(config.Steps.Count > 0 && config.Steps.All(step => step.task_pool.Count > 0), "each of the \"steps\" needs tasks");
        // A missing list is allowed, and Duel then uses the usual rivals. An empty one would not
        // be replaced by them, so it is refused.
        Require(config.Strong_Rivals is not { Count: 0 }, "\"strong_rivals\" is empty");
        Require(config.Strong_Rivals?.TrueForAll(chance => chance is >= 0 and <= 1) != false, "the probabilities in \"strong_rivals\" are 0 to 1");
        foreach (DuelTaskMission task in config.Steps.SelectMany(step => step.task_pool))
        {
            Require(task.effort > 0, $"the task \"{task.id}\" has no effort");
            string? problem = missions.FindProblem(task);
            Require(problem == null, $"{problem} (\"{task.id}\")");
            // The minimum count is the highest placeholder plus 1: "{0}" needs 1 and passes, while
            // "{1}" alone needs 2 and is refused.
            Require(CompositeFormat.Parse(task.description ?? "").MinimumArgumentCount <= 1,
                $"the description of \"{task.id}\" names more than the effort");
        }

        return config;
    }

    private static void Require(bool isKept, string problem)
    {
        if (!isKept)
            throw new InvalidDataException($"Duels can't be played: {problem}");
    }
}
