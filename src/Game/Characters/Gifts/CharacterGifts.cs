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

    /// <summary>Does nothing for a character that the player owns. A friend's gift is shown on the character's page, others in a popup.</summary>
    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (characters.ById(item.ItemId ?? "") is not { isOwned: false } character)
            return;

        player.GrantCharacter(character, FindSource(occasion.GainSource));
        if (occasion.GainSource == RewardGainSource.Invite && router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME) is { IsLocked: false } page)
        {
            // Tabs are blocked while prizes are given.
            page.SetInteractable(true);
            page.Select(dummyClick: true);
            return;
        }

        if (await router.popUps.FindAsync(POPUP_ID) is not CharacterUnlockPopup popup)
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
