using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows characters that the player gets as prizes. The server has saved them already.</summary>
public sealed class CharacterGifts(Player player, Characters characters, PrizeManager prizes, CharacterSelectionManager selection)
    : IFeature, IBundleItemOwner
{
    private const string ITEM_CLASS = "CharacterItem", POPUP_ID = "characterUnlockPopup";

    private Router router = null!;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        prizes.AddOwner(ITEM_CLASS, this);
    }

    /// <summary>
    /// A reward for an invitation leads to the characters' page, even if the player has that character. Others are shown in a popup, if they are new.
    /// </summary>
    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (characters.ById(item.ItemId ?? "") is not { } character)
            return;

        bool isNew = !character.isOwned;
        player.GrantCharacter(character, FindSource(occasion.GainSource));
        if (occasion.GainSource == RewardGainSource.Invite
            && router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME) is { IsLocked: false } page)
        {
            // Tabs are blocked while prizes are given.
            page.SetInteractable(true);
            page.Select(dummyClick: true);
            return;
        }

        if (!isNew || await router.popUps.FindAsync(POPUP_ID) is not CharacterUnlockPopup popup)
            return;

        await popup.Render(new Dictionary<string, object?> { ["sprite"] = character.sprite, ["text"] = character.name });
        popup.WhileOpen(popup.OnCharacterSelcetion, () => selection.ChangeCharacter(character.id));
        await router.popUps.OpenAndBlockUntilDeactivated(popup);
    }

    private static FeatureSource FindSource(RewardGainSource source) => source switch
    {
        RewardGainSource.Invite or RewardGainSource.Friend => FeatureSource.InvitePlayer,
        RewardGainSource.DailyRewards => FeatureSource.DailyReward,
        RewardGainSource.AnimalChallenge => FeatureSource.AnimalChallenge,
        _ => FeatureSource.UnlockManager,
    };
}
