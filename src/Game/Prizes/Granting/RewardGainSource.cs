namespace Kestrane.Tolvik;

/// <summary>The feature that gives a prize. Its numbers and names are stored and sent: never reorder or rename them.</summary>
public enum RewardGainSource
{
    None = 0,
    Gae,
    MultiOffer,
    PackPromotion,
    IslandRush,
    DailyRewards,
    PromotionGame,
    Unlock,
    Partners,
    Trail,
    FortuneChase,
    SeasonPass,
    Pinata,
    JackInTheBox,
    HiddenChest,
    Pack,
    Joker,
    GamePlay,
    Tournament,
    Race,
    Invite,
    Friend,
    Album,
    AnimalChallenge,
    DailyMissions,
    Dice,
    Duel
}
