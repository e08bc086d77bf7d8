namespace Kestrane.Ombrix;

/// <summary>An offer that floats over the board while the player goes on. It disappears when its time is up.</summary>
public sealed class FloatingOffer : CommercialPopup
{
    public readonly SceneEvent OnStartFloating = new();

    /// <summary>The number of the offer's place, which no other visible one has.</summary>
    internal int Place { get; private set; }

    private Dictionary<string, object?>? iapItem;
    private Timer? offerTimer;

    public override async Task Render(
        Dictionary<string, object?> iapItem, Timer? timer, bool showTos = false, bool useEnergyTime = false, MenuTab? selectedTab = null)
    {
        isCanBeOverlay = Is(iapItem, "can_display_with_others");
        if (iapItem.GetValueOrDefault("dynamic_animations") is Dictionary<string, object?> { } motion
            && !string.IsNullOrEmpty(motion.GetValueOrDefault("address") as string))
            await this.WithOne<DynamicAnimationHolder>().CreateAssets([motion]);
        await base.Render(iapItem, timer, showTos, useEnergyTime, selectedTab);
        (this.iapItem, offerTimer) = (iapItem, timer);
        if (SceneObject.IsActive)
            CountDown(iapItem);
    }

    public override void Enabled()
    {
        base.Enabled();
        if (iapItem != null)
            CountDown(iapItem);

        int[] taken = [.. Transform.Parent!.SceneObject.GetAllBelow<FloatingOffer>()
            .Where(other => other != this && other.SceneObject.IsActive).Select(other => other.Place)];
        Place = Enumerable.Range(0, taken.Length + 1).Except(taken).First();
        OnStartFloating.Raise();
    }

    /// <summary>The offer ends with its time, whether the player sees it or not.</summary>
    private void CountDown(Dictionary<string, object?> offer)
    {
        // A badge that shows no time doesn't count it either.
        bool isShown = Is(offer, "show_timer");
        SetTimer(offer, isShown ? offerTimer : null);
        if (!isShown)
            popupTimer?.Hide();
    }
}
