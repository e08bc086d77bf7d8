namespace Kestrane.Ombrix;

public sealed class DailyMissionRow : Component, IShowsPictures
{
    [SceneData] internal GaeBar? gaeBar;
    [SceneData] internal Label missionDescription = null!;
    [SceneData] internal Button claimButton = null!;

    /// <summary>The second one is smaller, and seen while the button to claim the prizes lies in the place of the first.</summary>
    [SceneData] internal PrizePanel prizePanel = null!, claimablePrizes = null!;

    /// <summary>Raised when the row is shown with a mission that can be claimed, or is claimed already.</summary>
    public readonly SceneEvent ClaimAvailable = new(), ClaimedMission = new();

    /// <summary>Raised when the player claims the mission, and when the first of several prizes is granted.</summary>
    public readonly SceneEvent OnClaim = new(), OnClaimLast = new();
    public readonly SceneEvent OnMultipleRewards = new(), OnSingleReward = new();
    public readonly SceneEvent HideMission = new(), ShowMission = new(), ShowGoldMission = new();

    private bool isSingleReward = true;

    public event Action<MissionDataViewModel, DailyMissionRow>? OnClaimClicked;

    public MissionDataViewModel? MissionData { get; private set; }

    public override void Created()
    {
        base.Created();
        claimButton.OnClick.Add(ClaimClicked);
    }

    public override void Enabled()
    {
        base.Enabled();
        if (MissionData is { IsClaimed: true })
            ClaimedMission.Raise();
        else if (MissionData is { CanBeClaimed: true })
            ClaimAvailable.Raise();
    }

    public async Task Render(MissionDataViewModel data)
    {
        MissionData = data;
        missionDescription.Text = data.Description ?? "";
        (data.IsFirstStage ? ShowMission : ShowGoldMission).Raise();
        await Task.WhenAll(this.ShowPictures(data.DynamicImages), RenderGaeAndPrize());
    }

    public Task RenderGaeAndPrize() => Task.WhenAll(RenderGaeBar(), RenderPrizes());

    public void UpdateMissionData(MissionDataViewModel data) => MissionData = data;

    public void SetInteractable(bool isInteractable) => claimButton.IsInteractable = isInteractable;

    /// <summary>Called when the first prize of the mission is granted.</summary>
    public void FirstPrizeGainEnded()
    {
        if (!isSingleReward)
            OnClaimLast.Raise();
    }

    private Task RenderGaeBar() => !gaeBar.Exists() || MissionData is not { } data
        ? Task.CompletedTask
        : gaeBar.Render(data.GaeData, data.Score, timer: null, isReloaded: true, isWithDelay: false, isLock: false);

    private Task RenderPrizes()
    {
        if (MissionData is not { Prizes: { Count: > 0 } prizes })
            return Task.CompletedTask;

        isSingleReward = prizes.Count == 1;
        (isSingleReward ? OnSingleReward : OnMultipleRewards).Raise();
        return Task.WhenAll(prizePanel.Render(prizes), claimablePrizes.Render(prizes));
    }

    private void ClaimClicked()
    {
        OnClaimClicked?.Invoke(MissionData!, this);
        OnClaim.Raise();
    }
}
