using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Shows the pictures to choose from, one after the other, and a field for the name. Only reports what the player does.</summary>
public sealed class AvatarSelectionPopup : PopUp
{
    /// <summary>The places of the row: a picture to the left, in the middle, or to the right.</summary>
    private const int LEFT = 0, CENTER = 1, RIGHT = 2;
    private const int AVATAR_SHUFFLE_COUNT = 16;

    [SceneData] internal UIScroller scroller = null!;
    [SceneData] internal Card currentAvatarCard = null!, nextAvatarCardLeft = null!, nextAvatarCardRight = null!;
    [SceneData] internal InputField nameInput = null!;
    [SceneData] internal Button arrowLeft = null!, arrowRight = null!;
    [SceneData] internal BaseButton buy = null!;

    /// <summary>Shown while the choice is free; otherwise the price is shown.</summary>
    [SceneData] internal Component confirmText = null!;
    [SceneData] internal PrizePanel virtualCostPanel = null!;
    [SceneData] internal TextPopup genericErrorPopup = null!;
    [SceneData] internal float introAnimationStartDelayInSeconds, introAnimationAvatarChangeIntervalInSeconds;

    /// <summary>Raised with the selected picture and the name; <see cref="OnCloseClick"/> with those from before the popup opened.</summary>
    public readonly SceneEvent<string, string> OnConfirmClick = new(), OnInvalidConfirmClick = new(), OnInputChanged = new(), OnCloseClick = new();

    private readonly List<string> avatarList = [];
    private readonly Dictionary<string, Picture?> avatarSprites = [];
    private Picture? defaultAvatarSprite;
    private string defaultAvatarSource = "", defaultName = "", currentAvatarSource = "";
    private bool playIntroAnimation, isRunningAnimation;

    public override void Created()
    {
        base.Created();
        arrowLeft.OnClick.Add(() => Move(-1));
        arrowRight.OnClick.Add(() => Move(1));
        buy.OnClick.Add(() => OnConfirmClick.Raise(currentAvatarSource, nameInput.Text));
        buy.OnLockedClick.Add(() => OnInvalidConfirmClick.Raise(currentAvatarSource, nameInput.Text));
        nameInput.OnChange.Add(name => OnInputChanged.Raise(currentAvatarSource, name));
        nameInput.OnEnter.Add(buy.clickButton!.Click);
        OnDeactivate += genericErrorPopup.Hide;
    }

    /// <summary>Completes when all pictures are loaded.</summary>
    public async Task Render(AvatarSelectionViewModel model)
    {
        (defaultAvatarSource, defaultName, defaultAvatarSprite) = (model.AvatarSource, model.Name, model.DefaultAvatar);
        (playIntroAnimation, isRunningAnimation) = (model.PlayIntroAnimation, false);
        currentAvatarCard.SetImage(defaultAvatarSprite);
        currentAvatarSource = defaultAvatarSource;
        avatarList.Clear();
        avatarList.AddRange(model.AvatarSources);

        Picture?[] pictures = await Task.WhenAll(avatarList.Select(source => Pictures.Of(Host).LoadFace(source, defaultAvatarSprite)));
        avatarSprites.Clear();
        foreach ((string source, Picture? picture) in avatarList.Zip(pictures))
            avatarSprites[source] = picture;

        ResetInput();
        confirmText.SceneObject.SetActive(model.IsFree);
        if (model.IsFree)
            virtualCostPanel.CloseAllPrizes();
        else
            await virtualCostPanel.Render(model.Prices.ToDictionary(price => price.Key, price => (object?)price.Value));
    }

    /// <summary>Shows what is wrong. The player's input stays, and they can type on at once to correct it.</summary>
    public void ShowError(string errorText)
    {
        genericErrorPopup.Show();
        genericErrorPopup.Render(errorText);
        nameInput.FocusAtEnd();
    }

    /// <summary>The player has changed something: a message that is still there says what is wrong by now, or goes.</summary>
    public void CorrectError(string? errorText)
    {
        if (errorText == null)
            genericErrorPopup.Hide();
        else if (genericErrorPopup.SceneObject.IsActive && genericErrorPopup.text!.Text != errorText)
            genericErrorPopup.Render(errorText);
    }

    public void ToggleInteractability(bool isActive)
    {
        close?.IsInteractable = isActive;
        ToggleConfirmButton(isActive);
    }

    public void ToggleConfirmButton(bool isActive) => buy.Lock(!isActive);

    public override void Enabled()
    {
        base.Enabled();
        if (playIntroAnimation)
            PlayIntro().Forget("Playing the intro of the choice of pictures");
    }

    public override void Close()
    {
        base.Close();
        OnCloseClick.Raise(defaultAvatarSource, defaultName);
    }

    private async Task PlayIntro()
    {
        (playIntroAnimation, isRunningAnimation) = (false, true);
        await Clock.Delay(introAnimationStartDelayInSeconds, UntilDestroyed);
        int start = avatarList.IndexOf(currentAvatarSource);
        for (int i = 1; i <= AVATAR_SHUFFLE_COUNT && start >= 0 && SceneObject.IsActive; i++)
        {
            // The pictures only pass by: whoever confirms meanwhile gets the one from before.
            int index = (start + i) % avatarList.Count;
            currentAvatarCard.SetImage(avatarSprites[avatarList[index]]);

            // The row is circular, so that there is a neighbour on both sides.
            ShowNeighbour(nextAvatarCardLeft, (index + avatarList.Count - 1) % avatarList.Count);
            ShowNeighbour(nextAvatarCardRight, (index + 1) % avatarList.Count);
            await Clock.Delay(introAnimationAvatarChangeIntervalInSeconds, UntilDestroyed);
        }

        SetCurrentAvatar(currentAvatarSource);
        scroller.SetPosition(LEFT);
        await scroller.SetPositionWithAnimation(CENTER, UIScrollerState.TutorialFinish);
        isRunningAnimation = false;
    }

    private void Move(int step)
    {
        int target = avatarList.IndexOf(currentAvatarSource) + step;
        if (!isRunningAnimation && Find(target) is { Length: > 0 } source)
            MoveTo(source, target, step < 0 ? LEFT : RIGHT).Forget("Moving on to another picture");
    }

    private async Task MoveTo(string source, int index, int place)
    {
        isRunningAnimation = true;
        try
        {
            // Chosen at once, as the player may confirm it while it still moves.
            currentAvatarSource = source;
            SetArrows(index);
            OnInputChanged.Raise(source, nameInput.Text);
            await scroller.SetPositionWithAnimation(place, UIScrollerState.SelectAvatarAndNamePopupArrow);
            SetCurrentAvatar(source);
            scroller.SetPosition(CENTER);
        }
        finally
        {
            isRunningAnimation = false;
        }
    }

    private void ResetInput()
    {
        SetCurrentAvatar(defaultAvatarSource);
        SetArrows(avatarList.IndexOf(defaultAvatarSource));
        nameInput.Text = defaultName;
    }

    private void SetArrows(int index) =>
        (arrowLeft.IsInteractable, arrowRight.IsInteractable) = (index > 0, index < avatarList.Count - 1);

    private void SetCurrentAvatar(string source)
    {
        int index = avatarList.IndexOf(source);
        if (index < 0)
            return;

        currentAvatarSource = source;
        currentAvatarCard.SetImage(avatarSprites[source]);
        ShowNeighbour(nextAvatarCardLeft, index - 1);
        ShowNeighbour(nextAvatarCardRight, index + 1);
    }

    private void ShowNeighbour(Card card, int index)
    {
        string source = Find(index) ?? "";
        card.SceneObject.SetActive(source.Length > 0);
        if (source.Length > 0)
            card.SetImage(avatarSprites[source]);
    }

    private string? Find(int index) => index >= 0 && index < avatarList.Count ? avatarList[index] : null;
}
