namespace Kestrane.Ombrix;

/// <summary>Tells the player that another player has attacked: a building is broken, or a shield has stopped the shot.</summary>
public sealed class AttackNotification : Notification
{
    public readonly SceneEvent OnBlocked = new(), OnBroken = new();

    public override Task Open(Dictionary<string, object?> dictionary)
    {
        bool isBlocked = IsBlocked(dictionary);
        text.Text = isBlocked ? $"you blocked {NameOf(dictionary)}'s attack" : $"{NameOf(dictionary)} Attacked your island.";
        Task shown = base.Open(dictionary);
        (isBlocked ? OnBlocked : OnBroken).Raise();
        return shown;
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => IsBlocked(dictionary) ? base.GetAnswer(dictionary) : "Repair";

    private static bool IsBlocked(Dictionary<string, object?> dictionary) => dictionary.GetValueOrDefault("blocked") is true;
}
