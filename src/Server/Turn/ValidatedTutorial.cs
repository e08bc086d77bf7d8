using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Knows how far a player has come in the tutorial on the ordinary board.</summary>
internal sealed class ValidatedTutorial(Content content)
{
    private const string DOCUMENT = "validated_tutorial";

    private readonly ValidatedTutorialFile script = content.Get<ValidatedTutorialFile>("validated-tutorial");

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

    /// <summary>Goes on behind the next step that holds the outcome; what the script doesn't hold counts as the default outcome.</summary>
    public string Complete(PlayerSession player, string id)
    {
        Status status = GetValidatedTutorialStatus(player);
        int step = script.Steps.FindIndex(status.Index, step => step.Outcomes.Exists(outcome => outcome.Id == id));
        if (step < 0)
            return OutcomeIds.DEFAULT;

        player.Write(DOCUMENT, status with { Index = step + 1 });
        return id;
    }

    internal sealed record Status(bool IsActive, int Index);

    internal sealed record Change(bool IsActive);
}
