namespace Kestrane.Ombrix;

/// <summary>Another player who wants an answer: a face, a name, and buttons.</summary>
public class AvatarWithButtonPopup : PopUp
{
    [SceneData] internal Card avatarCard = null!;
    [SceneData] internal Label playerName = null!;
    [SceneData] internal List<BaseButton> buttons = [];

    /// <summary>When the other one was here last, where that matters.</summary>
    [SceneData] internal Label? activity;

    /// <summary>The player's own face, where it is about both.</summary>
    [SceneData] internal Card? playerCard;

    public readonly SceneEvent OnUserAvailable = new(), OnUserUnavailable = new();

    /// <summary>With the button's id.</summary>
    public readonly SceneEvent<string> OnButtonClicked = new();

    public override void Created()
    {
        base.Created();
        foreach (BaseButton button in buttons)
            button.OnClick.Add(() => OnButtonClicked.Raise(button.id));
    }

    /// <param name="face">Missing: the popup keeps the picture that it has.</param>
    public void ShowPlayer(Picture? face)
    {
        if (face != null)
            playerCard?.SetImage(face);
    }

    /// <param name="text">Nothing where it isn't known.</param>
    public void ShowActivity(string? text)
    {
        activity!.Text = text ?? "";
        activity.SceneObject.SetActive(text != null);
    }

    public void SetUserAvailability(bool isUserAvailable) => (isUserAvailable ? OnUserAvailable : OnUserUnavailable).Raise();

    /// <summary>Until it closes, one press of a button is an answer. After one that has failed she can press again.</summary>
    /// <param name="answer">Gets the button's id, and tells whether it has gone well.</param>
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

    /// <param name="avatarData">"sprite" and "text".</param>
    public void Render(Dictionary<string, object?> avatarData)
    {
        avatarCard.SetImage(avatarData.GetValueOrDefault("sprite") as Picture);
        playerName.Text = Label.Escape(avatarData.GetValueOrDefault("text") as string ?? "");
    }

    /// <param name="avatarURL">A picture's name or web address.</param>
    /// <param name="text">Somebody's name, as they wrote it.</param>
    public void Render(string avatarURL, Picture? defaultAvatar, string text)
    {
        avatarCard.ShowFace(avatarURL, defaultAvatar);
        playerName.Text = Label.Escape(text);
    }
}
