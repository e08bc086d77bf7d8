using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Stores the player's progress in the tutorial on the ordinary board.</summary>
internal sealed class ValidatedTutorial
{
    private const string DOCUMENT = "validated_tutorial";

    private readonly Actions actions;
    private readonly ValidatedTutorialFile script;

    public ValidatedTutorial(Content content, Actions actions)
    {
        this.actions = actions;
        script = content.Get<ValidatedTutorialFile>("validated-tutorial");
        script.Raids.Check(script.Steps);
    }

    [Procedure("GetValidatedTutorialConfig")]
    public ValidatedTutorialFile GetValidatedTutorialConfig(PlayerSession _) => script;

    [Procedure("GetValidatedTutorialStatus")]
    public Status GetValidatedTutorialStatus(PlayerSession player) => player.Read<Status>(DOCUMENT) ?? new Status(false, 0);

    [Procedure("UpdateValidatedTutorialStatus")]
    public void UpdateValidatedTutorialStatus(PlayerSession player, Change request)
    {
        Status status = GetValidatedTutorialStatus(player);
        if (request.IsActive != status.IsActive)
            player.Write(DOCUMENT, status with { IsActive = request.IsActive });
    }

    public bool IsRunning(PlayerSession player)
    {
        Status status = GetValidatedTutorialStatus(player);
        return status.IsActive && status.Index < script.Steps.Count && player.Level <= script.MaxLevel;
    }

    /// <summary>
    /// Completes the next step that has the outcome, and returns the outcome. Raids are paid and counted here, and unknown outcomes bring nothing, so
    /// both return the default outcome.
    /// </summary>
    public string Complete(PlayerSession player, string id, int bet)
    {
        Status status = GetValidatedTutorialStatus(player);
        int step = script.Steps.FindIndex(status.Index, step => step.Outcomes.Exists(outcome => IsIt(outcome, id)));
        if (step < 0)
            return OutcomeIds.DEFAULT;

        player.Write(DOCUMENT, status with { Index = step + 1 });
        string found = script.Steps[step].Outcomes.First(outcome => IsIt(outcome, id)).Id;
        if (!OutcomeIds.IsRaid(found))
            return found;

        int number = script.Steps.Take(step).Sum(before => before.Outcomes.Count(outcome => outcome.Id == found));
        actions.Give(player, Currencies.COINS, Amounts.Times(script.Raids.LootOf(found, number), bet));
        actions.Tell(player, new Raided(found, bet));
        return OutcomeIds.DEFAULT;
    }

    private static bool IsIt(Outcome outcome, string id) => (OutcomeIds.IsRaid(outcome.Id) ? OutcomeIds.Scripted(outcome.Id) : outcome.Id) == id;

    internal sealed record Status(bool IsActive, int Index);

    internal sealed record Change(bool IsActive);
}
