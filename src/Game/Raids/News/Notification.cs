namespace Kestrane.Ombrix;

/// <summary>Shows what another player has done, with their picture, and closes by itself. The player can answer with a button.</summary>
public abstract class Notification : Component
{
    private const string GOLD = "#FFD65C", REVENGE = "Revenge";

    [SceneData] internal Label text = null!;
    [SceneData] internal Card image = null!;
    [SceneData] internal Button answer = null!;

    /// <summary>The seconds until the notification closes.</summary>
    [SceneData] internal float deactivate;

    public readonly SceneEvent OnOpen = new(), OnDeactivate = new();

    /// <summary>Raised with the notification's data when the player has pressed the answer.</summary>
    public event Action<Dictionary<string, object?>>? OnAnswer;

    /// <summary>True until the next notification may be shown.</summary>
    public bool IsShown { get; internal set; }

    private Dictionary<string, object?> said = [];
    private TaskCompletionSource read = new();

    public override void Created()
    {
        base.Created();
        answer.OnClick.Add(Answer);
    }

    public virtual async Task Open(Dictionary<string, object?> dictionary)
    {
        (said, read) = (dictionary, new TaskCompletionSource());
        IsShown = true;
        image.ShowFace(dictionary.GetValueOrDefault("avatar") as string);
        answer.Label!.Text = GetAnswer(dictionary);
        answer.SceneObject.SetActive(answer.Label.Text.Length > 0);
        OnOpen.Raise();
        await await Task.WhenAny(Clock.GameDelay(deactivate, UntilDestroyed), read.Task);
        OnDeactivate.Raise();
    }

    /// <summary>The player has read the notification, and it closes early.</summary>
    internal void Dismiss() => read.TrySetResult();

    /// <summary>The text of the answer's button; empty for no button.</summary>
    protected virtual string GetAnswer(Dictionary<string, object?> dictionary) => REVENGE;

    private void Answer()
    {
        answer.Hide();
        if (GetAnswer(said) == REVENGE)
            text.Text = $"Your next raid goes to {NameOf(said)}!";
        OnAnswer.Raise(said);
    }

    /// <summary>The other player's name, escaped so that it can't contain markup.</summary>
    protected static string NameOf(Dictionary<string, object?> dictionary) =>
        $"<color={GOLD}>{Label.Escape($"{dictionary.GetValueOrDefault("name")}")}</color>";
}
