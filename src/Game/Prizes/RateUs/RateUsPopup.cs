namespace Kestrane.Ombrix;

/// <summary>Asks for one to five stars.</summary>
public sealed class RateUsPopup : PopUp
{
    [SceneData] internal List<RateUsStars> rateUsStars = [];

    /// <summary>Seconds in which the player still sees the stars they gave.</summary>
    [SceneData] internal float closeDelay;

    private int currentRating;

    /// <summary>Raised when the popup has closed, with the number of stars; 0 for none.</summary>
    public readonly SceneEvent<int> OnRateSelected = new();

    public override void Created()
    {
        base.Created();
        for (int i = 0; i < rateUsStars.Count; i++)
        {
            int rating = i + 1;
            rateUsStars[i].OnClick.Add(() => Choose(rating));
        }
        OnDeactivate += () => OnRateSelected.Raise(currentRating);
    }

    public override void Enabled()
    {
        base.Enabled();
        Choose(0);
    }

    public override void Close() => CloseSoon().Forget("Closing the rating");

    private void Choose(int rating)
    {
        currentRating = rating;
        for (int i = 0; i < rateUsStars.Count; i++)
            rateUsStars[i].IsSelected = i < rating;
    }

    private async Task CloseSoon()
    {
        await Clock.Delay(closeDelay, UntilDestroyed);
        base.Close();
    }
}
