using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Who plays, how far they have come, and what else there is.</summary>
public sealed class MenuPanel : ButtonHolder
{
    private const string FOLDER_NAME = "MenuIslands/";

    [SceneData] internal Card playerAvatar = null!;

    /// <summary>Who builds for the player.</summary>
    [SceneData] internal Card playerCard = null!;
    [SceneData] internal Image currentLevelImage = null!;
    [SceneData] internal Label playerName = null!, levelName = null!, levelCountText = null!, starsCountText = null!, characterCountText = null!;
    [SceneData] internal BaseButton facebookButton = null!;
    [SceneData] internal Component connectedToFacebook = null!;

    /// <summary>What has to wait until the player has energy again.</summary>
    [SceneData] internal List<Component> disabledInLiteModeElements = [];

    /// <summary>On the entries that can have something new.</summary>
    [SceneData] internal Dictionary<NotificationItem, Badge> badges = [];

    /// <param name="playerAvatar">Missing: the panel keeps the picture that it has.</param>
    public void Render(string playerName, Picture? playerAvatar, bool isFacebookAvailable, bool isConnectedToFacebook)
    {
        this.playerName.Text = Label.Escape(playerName);
        if (playerAvatar != null)
            this.playerAvatar.SetImage(playerAvatar);

        facebookButton.SceneObject.SetActive(isFacebookAvailable && !isConnectedToFacebook);
        connectedToFacebook.SceneObject.SetActive(isFacebookAvailable && isConnectedToFacebook);
    }

    /// <param name="character">Missing: nobody builds for the player yet.</param>
    /// <param name="characters">Those that the player owns.</param>
    public void RenderPlayerStats(
        Dictionary<string, object?>? character, IslandsInfo islands, int level, long stars, int characters, int allCharacters)
    {
        if (character != null)
            playerCard.Render(character).Forget("Showing the player's character");

        if (islands.FindByLevel(islands.GetIslandInfoLevel(level)) is { } island)
        {
            levelName.Text = (islands.FindByLevel(level) ?? island).Name;
            currentLevelImage.Picture = Host.Assets.GetPicture(FOLDER_NAME + island.AssetsName);
        }

        levelCountText.Text = string.Create(CultureInfo.InvariantCulture, $"{level}/{islands.LastLevel}");
        starsCountText.Text = stars.ToString(CultureInfo.InvariantCulture);
        characterCountText.Text = string.Create(CultureInfo.InvariantCulture, $"{characters}/{allCharacters}");
    }

    public void EnterLiteMode() => SetLiteMode(isOn: true);
    public void ExitLiteMode() => SetLiteMode(isOn: false);

    private void SetLiteMode(bool isOn)
    {
        playerAvatar.SetInteractable(!isOn);
        foreach (Component element in disabledInLiteModeElements)
            element.SceneObject.SetActive(!isOn);
    }
}
