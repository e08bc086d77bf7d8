namespace Kestrane.Ombrix;

/// <summary>A popup that shows another player, with buttons to answer.</summary>
public class AvatarWithButtonPopup : PopUp
{
    [SceneData] internal Card avatarCard = null!;
    [SceneData] internal Label playerName = null!;
    [SceneData] internal List<BaseButton> buttons = [];

    /// <summary>When the other player was last online.</summary>
    [SceneData] internal Label? activity;

    /// <summary>The player's own face, in popups that show both players.</summary>
    [SceneData] internal Card? playerCard;

    public readonly SceneEvent OnUserAvailable = new(), OnUserUnavailable = new();

    public readonly SceneEvent<string> OnButtonClicked = new();

    public override void Created()
    {
        base.Created();
        foreach (BaseButton button in buttons)
            button.OnClick.Add(() => OnButtonClicked.Raise(button.id));
    }

    /// <param name="face">Null keeps the current picture.</param>
    public void ShowPlayer(Picture? face)
    {
        if (face != null)
            playerCard?.SetImage(face);
    }

    /// <param name="text">Null hides the line.</param>
    public void ShowActivity(string? text)
    {
        activity!.Text = text ?? "";
        activity.SceneObject.SetActive(text != null);
    }

    public void SetUserAvailability(bool isUserAvailable) => (isUserAvailable ? OnUserAvailable : OnUserUnavailable).Raise();

    /// <summary>Takes one answer until the popup closes. If the answer fails, the buttons can be pressed again.</summary>
    /// <param name="answer">Gets the button's id, and returns whether the answer was accepted.</param>
    public void TakeAnswer(Func<string, Task<bool>> answer)
    {
        bool isAnswered = false;
        WhileOpen(OnButtonClicked, button =>
        {
            if (!isAnswered)
                Answer(button).Forget($"Answering {id}");
        });

        async Task Answer(string button)
        {
            isAnswered = true;
            isAnswered = await answer(button);
        }
    }

    /// <param name="avatarData">Has the keys "sprite" and "text".</param>
    public void Render(Dictionary<string, object?> avatarData)
    {
        avatarCard.SetImage(avatarData.GetValueOrDefault("sprite") as Picture);
        playerName.Text = Label.Escape(avatarData.GetValueOrDefault("text") as string ?? "");
    }

    /// <param name="avatarURL">A picture's name or web address.</param>
    /// <param name="text">The other player's name, unescaped.</param>
    public void Render(string avatarURL, Picture? defaultAvatar, string text)
    {
        avatarCard.ShowFace(avatarURL, defaultAvatar);
        playerName.Text = Label.Escape(text);
    }
}
