using Kestrane.Platform;

namespace Kestrane.Ombrix;

/// <summary>Asks how the player's data may be used: all or nothing, or one switch for each purpose.</summary>
public sealed class ConsentPopup : PopUp
{
    [SceneData] internal Button? acceptButton, denyButton, chooseButton, saveButton;
    [SceneData] internal List<ToggleButton> purposes = [];

    /// <summary>Stays <see cref="ConsentAnswer.NoInteraction"/> if the player closes the popup without an answer.</summary>
    public ConsentAnswer Answer { get; private set; }

    public IEnumerable<bool> Choices => purposes.Select(purpose => purpose.GetState() == 1);

    public override void Created()
    {
        base.Created();
        acceptButton?.OnClick.Add(() => Take(ConsentAnswer.AcceptAll));
        denyButton?.OnClick.Add(() => Take(ConsentAnswer.DenyAll));
        chooseButton?.OnClick.Add(() => Take(ConsentAnswer.Granular));
        saveButton?.OnClick.Add(() => Take(
            Choices.All(isAllowed => isAllowed) ? ConsentAnswer.AcceptAll
            : Choices.Any(isAllowed => isAllowed) ? ConsentAnswer.Granular : ConsentAnswer.DenyAll));
    }

    /// <param name="choices">What the player has allowed so far, one for each purpose.</param>
    public void Render(IEnumerable<bool> choices)
    {
        Answer = ConsentAnswer.NoInteraction;
        foreach ((ToggleButton purpose, bool isAllowed) in purposes.Zip(choices))
            purpose.InitialState = isAllowed ? 1 : 0;
    }

    private void Take(ConsentAnswer answer)
    {
        Answer = answer;
        Close();
    }
}
