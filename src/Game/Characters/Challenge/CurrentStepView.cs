/*
 * Shows what the next part costs and how many parts of the step are done. Render sets the whole
 * state, CompleteProgress plays one finished part and updates the price, and UpdateProgressUI
 * changes just the button. Each of them ends up raising one of two events, to which
 * CurrentStepLayout ties the button's obstacle.
 */
namespace Kestrane.Ombrix;

/// <summary>The price of the current step's next part, and the number of its parts.</summary>
public sealed class CurrentStepView : Component
{
    [SceneData] internal List<MissionPoint> missionPoints = [];
    [SceneData] internal Func<MissionPoint> makePoint = null!;
    [SceneData] internal Button purchaseButton = null!;
    [SceneData] internal PriceButton priceText = null!;

    /// <summary>Says what brings more tokens.</summary>
    public string SourceOfTokens { get; private set; } = "";

    public readonly SceneEvent CanPurchaseCurrentSubstep = new(), CantPurchaseCurrentSubstep = new();

    private Transform? place;

    public event Action? OnProgressClicked;

    public override void Created()
    {
        base.Created();
        purchaseButton.OnClick.Add(OnProgressClicked.Raise);
    }

    /// <summary>Follows the place, also when the window's size changes.</summary>
    public void StandAt(Transform newPlace) => place = newPlace;

    public override void LateUpdate(float deltaTime)
    {
        // Without a place the view stays where it is. Its own Z is kept, so following the place
        // doesn't change its depth.
        if (place.Exists())
            Transform.Position = place.Position with { Z = Transform.Position.Z };
    }

    public void Render(int currentSubstep, int totalSubsteps, bool canPurchaseCurrentStep, int currentPrice, string sourceOfTokens)
    {
        SourceOfTokens = sourceOfTokens;
        // Dots are added but not removed. When a step of 5 parts is followed by one of 3, the loop
        // below switches the last two off, and they are used again later. A step with a single
        // part shows no dots.
        while (missionPoints.Count < totalSubsteps)
            missionPoints.Add(makePoint());

        for (int i = 0; i < missionPoints.Count; i++)
        {
            missionPoints[i].SceneObject.SetActive(i < totalSubsteps && totalSubsteps > 1);
            (i < currentSubstep ? missionPoints[i].OnMissionCompleted : missionPoints[i].OnMissionIncomplete).Raise();
        }

        ShowPrice(canPurchaseCurrentStep, currentPrice);
    }

    public void CompleteProgress(int completedSubstep, int currentPrice, bool canPurchaseCurrentStep)
    {
        // The index counts from 0. One beyond the existing dots plays nothing, but the price is
        // still updated.
        if (completedSubstep < missionPoints.Count)
            missionPoints[completedSubstep].OnMissionProgress.Raise();
        ShowPrice(canPurchaseCurrentStep, currentPrice);
    }

    public void UpdateProgressUI(bool canPurchaseCurrentStep) =>
        (canPurchaseCurrentStep ? CanPurchaseCurrentSubstep : CantPurchaseCurrentSubstep).Raise();

    private void ShowPrice(bool canPurchase, int price)
    {
        UpdateProgressUI(canPurchase);
        priceText.Render(Currencies.ANIMAL_TOKENS, price);
    }
}
