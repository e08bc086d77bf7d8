using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Lets players choose the picture and the name that others see. The first choice is free; later ones have a price.</summary>
public sealed class AvatarSelectionManager(Player player, LoginManager login, TitleData titleData, GameHost host)
    : IFeature, ITellsMoments, IDisposable
{
    private const string CONFIG_KEY = "player_update_nickname_and_avatar";
    private const string POPUP_ID = "avatar_selection_popup", CONFIRMATION_POPUP_ID = "confirmationItemPopUp";
    private const int NAME_MIN_LENGTH = 3, NAME_MAX_LENGTH = 12;

    /// <summary>The limit for checking a name, because that happens with each letter that is typed.</summary>
    private static readonly TimeSpan longestCheck = TimeSpan.FromMilliseconds(50);

    private AvatarSelectionConfig config = new();
    private Regex? names;
    private Router router = null!;
    private bool isSaving;

    public event Action<Moment>? OnMoment;

    /// <summary>The player can't pay for the change: currency code, and the missing amount.</summary>
    public event Action<string, long>? OnInsufficientFunds;

    /// <summary>Players with Facebook have their picture and name from there. An account of this game brings neither.</summary>
    public bool CanShowAvatarSelectionPopup => config.isEnabled && (!player.HasFacebookId() || login.HasOwnAccount);

    /// <summary>Whoever has confirmed no picture still has the first choice.</summary>
    private bool IsFree => player.AvatarAndNameState != SelectAvatarAndNameState.Claimed || !player.HasChosenAvatar;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        config = titleData.GetDeserializedValue<AvatarSelectionConfig>(CONFIG_KEY) ?? new AvatarSelectionConfig();
        names = ReadRule();
        router.popUps.OnNewPopupAdded += NewPopupAdded;
        router.mainMenu.panel.playerAvatar.OnClick.Add(OnAvatarTapped);
        player.OnProfileChanged += ShowProfile;
    }

    public void Dispose() => player.OnProfileChanged -= ShowProfile;

    /// <summary>Opens the first choice, in which all pictures pass by before the player's own animal is shown. It is offered once.</summary>
    public Task<PopUp?> RenderFirstChoice()
    {
        player.ForgetFirstChoiceOffer();
        return RenderPopup(playIntroAnimation: true);
    }

    private async Task<PopUp?> RenderPopup(bool playIntroAnimation)
    {
        if (await router.popUps.FindAsync(POPUP_ID) is not AvatarSelectionPopup popup)
            return null;

        (string name, string avatarSource) = (player.DisplayName, FindOwnAvatar());
        await popup.Render(new AvatarSelectionViewModel(
            name, player.DefaultAvatar ?? host.Assets.GetPicture("unknown"), avatarSource, player.AvatarKeys, IsFree, playIntroAnimation,
            new Dictionary<string, long> { [config.currencyCode] = config.price }));
        CheckInput(popup, avatarSource, name);
        return popup;
    }

    private void OnAvatarTapped()
    {
        if (CanShowAvatarSelectionPopup)
            OpenAvatarSelectionPopup().Forget("Opening the choice of a picture");
    }

    private async Task OpenAvatarSelectionPopup()
    {
        if (await RenderPopup(playIntroAnimation: false) is { } popup)
            await router.popUps.Open(popup);
    }

    private void NewPopupAdded(PopUp added)
    {
        if (added is not AvatarSelectionPopup popup)
            return;

        popup.OnInputChanged.Add((avatar, name) => CheckInput(popup, avatar, name));
        popup.OnConfirmClick.Add((avatar, name) => Confirm(popup, avatar, name).Forget("Confirming a picture and a name"));

        // A press on the locked button explains why it is locked.
        popup.OnInvalidConfirmClick.Add((avatar, name) => Confirm(popup, avatar, name).Forget("Saying what is wrong with a name"));
    }

    private void CheckInput(AvatarSelectionPopup popup, string avatar, string name)
    {
        string? fault = FindFault(avatar, name);
        popup.ToggleConfirmButton(!isSaving && fault == null);
        popup.CorrectError(fault);
    }

    private async Task Confirm(AvatarSelectionPopup popup, string avatar, string name)
    {
        if (isSaving)
            return;

        (string code, long price) = (config.currencyCode, config.price);
        if (FindFault(avatar, name) is { } fault)
            popup.ShowError(fault);
        else if (IsFree)
            await UpdateAvatarAndNickname(popup, avatar, name, isFree: true);
        else if (code is not (Currencies.GEMS or Currencies.COINS) || player.GetCurrency(code) < price)
            TellMissingFunds(popup);
        else if (await router.popUps.FindAsync(CONFIRMATION_POPUP_ID) is ConfirmationItemPopUp question)
            await AskForPrice(question, avatar, name, () =>
                UpdateAvatarAndNickname(popup, avatar, name, isFree: false).Forget("Saving a picture and a name"));
    }

    private async Task AskForPrice(ConfirmationItemPopUp question, string avatar, string name, Action pay)
    {
        string subject = name == player.DisplayName ? "New picture" : Label.Escape($"{name}?");
        await question.Render(config.price, isInTutorial: false, subject, prizesDynamicImages: null);
        await question.ShowPicture(avatar);
        question.ShowCurrency(config.currencyCode);
        question.WhileOpen(question.OnConfirmed, () =>
        {
            router.popUps.Close(question);
            pay();
        });
        await router.popUps.Open(question);
    }

    private async Task UpdateAvatarAndNickname(AvatarSelectionPopup popup, string avatar, string name, bool isFree)
    {
        isSaving = true;
        popup.ToggleInteractability(isActive: false);
        try
        {
            await player.UpdateAvatarAndNickname(avatar, name, isFree, config.currencyCode, config.price);
            if (!isFree)
                (config.currencyCode == Currencies.GEMS ? router.topPanel.gems : router.topPanel.coins).DecreaseValue(config.price, 1);
            if (popup.SceneObject.IsActive)
                router.popUps.Close(popup);
        }
        catch (TolvikException refusal) when (refusal.error == TolvikErrorCode.InsufficientFunds)
        {
            TellMissingFunds(popup);
        }
        catch (TolvikException refusal) when (refusal.error == TolvikErrorCode.Unanswered)
        {
            // A note says that the choice is on its way.
            router.popUps.Close(popup);
        }
        catch (TolvikException refusal)
        {
            popup.ShowError(refusal.error == TolvikErrorCode.Withdrawn ? "It can't be saved right now. Please try again later." : refusal.Message);
        }
        finally
        {
            isSaving = false;
            popup.ToggleInteractability(isActive: true);
        }
    }

    private void TellMissingFunds(AvatarSelectionPopup popup)
    {
        (string code, long missing) = (config.currencyCode, player.FindMissing(config.currencyCode, config.price));
        popup.ShowError(code == Currencies.GEMS ? "Not enough gems" : "Not enough coins");
        OnInsufficientFunds.Raise(code, missing);
        OnMoment.Raise(new Moment(
            code == Currencies.GEMS ? EventType.OutOfGems : EventType.OutOfCoins, new() { [code] = missing }, ClosesPopups: true));
    }

    private string? FindFault(string avatar, string name)
    {
        // While the change is free, the player can also choose the current picture and name.
        if (!IsFree && avatar == player.AvatarSource && name == player.DisplayName)
            return "No change detected";

        return name.Length switch
        {
            < NAME_MIN_LENGTH => "Name too short",
            > NAME_MAX_LENGTH => "Name too long",
            _ => HasInvalidCharacters(name) ? "Invalid characters" : null,
        };
    }

    private bool HasInvalidCharacters(string name)
    {
        try
        {
            return names?.IsMatch(name) == false;
        }
        catch (RegexMatchTimeoutException)
        {
            // The check took too long. The server checks the name as well.
            return false;
        }
    }

    private Regex? ReadRule()
    {
        try
        {
            return config.regex.Length > 0 ? new Regex(config.regex, RegexOptions.None, longestCheck) : null;
        }
        catch (ArgumentException mistake)
        {
            host.Report("Reading the rule for names", mistake);
            return null;
        }
    }

    /// <summary>The chosen picture, or that of the player's character. Some characters aren't among the pictures.</summary>
    private string FindOwnAvatar() => player.AvatarSource.Length > 0
        ? player.AvatarSource
        : player.AvatarKeys.FirstOrDefault(key => key.EndsWith($"/{player.Face}", StringComparison.Ordinal))
            ?? player.AvatarKeys.FirstOrDefault() ?? "";

    private void ShowProfile()
    {
        router.mainMenu.panel.Render(player.DisplayName, player.Avatar, login.isFacebookAvailable, player.HasFacebookId());
        router.islandPage.ShowPlayer(player.DisplayName, player.Avatar);
    }
}
