using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The menu with the player's profile and progress, and buttons to everything else.</summary>
public sealed class MenuPanel : ButtonHolder
{
    private const string FOLDER_NAME = "MenuIslands/";

    [SceneData] internal Card playerAvatar = null!;

    [SceneData] internal Card playerCard = null!;
    [SceneData] internal Image currentLevelImage = null!;
    [SceneData] internal Label playerName = null!, levelName = null!, levelCountText = null!, starsCountText = null!, characterCountText = null!;
    [SceneData] internal BaseButton facebookButton = null!;
    [SceneData] internal Component connectedToFacebook = null!;

    /// <summary>Hidden in lite mode, until the player has energy again.</summary>
    [SceneData] internal List<Component> disabledInLiteModeElements = [];

    /// <summary>For entries that can have news.</summary>
    [SceneData] internal Dictionary<NotificationItem, Badge> badges = [];

    /// <param name="playerAvatar">Null keeps the current picture.</param>
    public void Render(string playerName, Picture? playerAvatar, bool isFacebookAvailable, bool isConnectedToFacebook)
    {
        this.playerName.Text = Label.Escape(playerName);
        if (playerAvatar != null)
            this.playerAvatar.SetImage(playerAvatar);

        facebookButton.SceneObject.SetActive(isFacebookAvailable && !isConnectedToFacebook);
        connectedToFacebook.SceneObject.SetActive(isFacebookAvailable && isConnectedToFacebook);
    }

    /// <param name="character">Null when the player has no character yet.</param>
    /// <param name="characters">The number of characters that the player owns.</param>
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
