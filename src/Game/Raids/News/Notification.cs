namespace Kestrane.Ombrix;

/// <summary>Says what somebody has done, with their face, and goes by itself. The player can answer at once.</summary>
public abstract class Notification : Component
{
    private const string GOLD = "#FFD65C", REVENGE = "Revenge";

    [SceneData] internal Label text = null!;
    [SceneData] internal Card image = null!;
    [SceneData] internal Button answer = null!;

    /// <summary>Seconds from its coming to its going.</summary>
    [SceneData] internal float deactivate;

    public readonly SceneEvent OnOpen = new(), OnDeactivate = new();

    /// <summary>With what was said.</summary>
    public event Action<Dictionary<string, object?>>? OnAnswer;

    /// <summary>Until the next one may come.</summary>
    public bool IsShown { get; internal set; }

    private Dictionary<string, object?> said = [];

    public override void Created()
    {
        base.Created();
        answer.OnClick.Add(Answer);
    }

    public virtual async Task Open(Dictionary<string, object?> dictionary)
    {
        said = dictionary;
        IsShown = true;
        image.ShowFace(dictionary.GetValueOrDefault("avatar") as string);
        answer.Label!.Text = GetAnswer(dictionary);
        answer.SceneObject.SetActive(answer.Label.Text.Length > 0);
        OnOpen.Raise();
        await Clock.GameDelay(deactivate, UntilDestroyed);
        OnDeactivate.Raise();
    }

    /// <summary>What the player can do about it; empty for nothing.</summary>
    protected virtual string GetAnswer(Dictionary<string, object?> dictionary) => REVENGE;

    private void Answer()
    {
        answer.Hide();
        if (GetAnswer(said) == REVENGE)
            text.Text = $"Your next raid goes to {NameOf(said)}!";
        OnAnswer.Raise(said);
    }

    /// <summary>Names are others' own words, and stand for themselves.</summary>
    protected static string NameOf(Dictionary<string, object?> dictionary) =>
        $"<color={GOLD}>{Label.Escape($"{dictionary.GetValueOrDefault("name")}")}</color>";
}
