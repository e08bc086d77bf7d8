namespace Kestrane.Ombrix;

/// <summary>A gift, and what is in it. Which box it comes in is seen when it is opened next.</summary>
public sealed class GiftPopup : RewardClaimPopup
{
    public readonly SceneEvent OnFirstGift = new(), OnSecondGift = new(), OnThirdGift = new(), OnFourthGift = new();

    /// <summary>Raised for a gift with a picture of its own.</summary>
    public readonly SceneEvent OnDynamicGift = new();

    private GiftEnum currTypeToInvoke;

    public enum GiftEnum
    {
        FirstGift,
        SecondGift,
        ThirdGift,
        FourthGift,
        DynamicGift
    }

    public async Task Render(IReadOnlyDictionary<string, object?> prizes, GiftEnum type)
    {
        await Render(prizes);
        currTypeToInvoke = type;
    }

    public async Task Render(IReadOnlyDictionary<string, object?> prizes, IReadOnlyList<Dictionary<string, object?>> giftImages)
    {
        await Render(prizes);
        await this.ShowPictures(giftImages);
        currTypeToInvoke = GiftEnum.DynamicGift;
    }

    public override void Enabled()
    {
        base.Enabled();
        (currTypeToInvoke switch
        {
            GiftEnum.SecondGift => OnSecondGift,
            GiftEnum.ThirdGift => OnThirdGift,
            GiftEnum.FourthGift => OnFourthGift,
            GiftEnum.DynamicGift => OnDynamicGift,
            _ => OnFirstGift
        }).Raise();
    }
}
