namespace Kestrane.Tarnhold;

/// <summary>The sets of outcomes that a build can play with.</summary>
public enum PillarBucketTheme
{
    Gameplay,
    Attack,
    Steal,
    Gae,
    Coins,
    Gems,
    Pinata,
    Tournament,
    Steps,
    Shield,
    Cards,
    FortuneChase,
    Rocket,
    Mes,
    Trail,
    Partners,
    TutorialGae,
    ZezezeRovudiriz,
    JackInTheBox
}
