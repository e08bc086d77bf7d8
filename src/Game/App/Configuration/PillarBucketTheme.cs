namespace Kestrane.Tarnhold;

/// <summary>The sets of pillar outcomes that a build can use.</summary>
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
