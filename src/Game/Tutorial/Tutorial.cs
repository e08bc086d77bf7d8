namespace Kestrane.Tolvik;

/// <summary>
/// The script that new players play first: what each pillar reveals, and when the board helps with the bridge. After several
/// failed bridges in a row, the help comes back.
/// </summary>
public sealed class Tutorial(TitleData titleData, Collectables collectables, Player player, Func<Raid, IPlayedItem> play, TimeProvider clock)
    : IOutcomeScript
{
    private const string CONFIG_KEY = "tutorial_new_end_values";

    private Config config = new();
    private int failCount;

    private bool isStart;

    /// <summary>The board starts or stops helping with the bridge.</summary>
    public event Action<bool>? OnChangeBabyStep;

    /// <summary>A step was completed: its name for the reports, and the number of bridges that had failed.</summary>
    public event Action<string, int>? OnStepComplete;
    public event Action? OnFinishTutorial;

    public int CurrentStep { get; private set; }
    public bool IsComplete => CurrentStep >= config.states.Count;
    public bool IsBabySteps { get; private set; }

    public IReadOnlyDictionary<string, long> StartBalances => config.start_vc;

    /// <summary>The number of steps that the player has after the tutorial.</summary>
    public long RewardSteps => config.grant_vc[Currencies.STEPS];

    /// <summary>The buildings that are put up first.</summary>
    public IReadOnlyList<string> CompletedIslandItems => config.completed_items;
    public IReadOnlyList<Dictionary<string, object?>> Images => config.images;

    /// <summary>Reads the script. Call it after the title data was loaded.</summary>
    public void Init() => config = titleData.GetDeserializedValue<Config>(CONFIG_KEY)
        ?? throw new InvalidOperationException("There is no script for the tutorial.");

    /// <summary>Continues at the player's saved step.</summary>
    public void GoTo(int step)
    {
        CurrentStep = step;
        IsBabySteps = isStart = step < config.baby_steps_count_from_beginning;
    }

    public IBucketItem? GetNextItem() => !player.IsInTutorial || IsComplete
        ? null : config.Make(CurrentStep, config.states[CurrentStep].stateList[0], collectables, play, clock);

    public void StepCompleted()
    {
        if (IsComplete)
            return;

        OnStepComplete?.Invoke($"step_{CurrentStep + 1}_completed_{config.states[CurrentStep].stateList[0].id}", failCount);
        bool isLast = CurrentStep == config.states.Count - 1;
        if (isLast)
            OnFinishTutorial.Raise();

        CurrentStep++;
        if (!isLast && CurrentStep < config.baby_steps_count_from_beginning)
            return;

        // Failures before the first unaided bridge still count there.
        if (!isStart)
            failCount = 0;
        isStart = false;
        Help(isOn: false);
    }

    public void BridgeFail()
    {
        if (!IsBabySteps && ++failCount == config.active_baby_step_after_fail_count && !IsComplete)
            Help(isOn: true);
    }

    private void Help(bool isOn)
    {
        IsBabySteps = isOn;
        OnChangeBabyStep.Raise(isOn);
    }

    private sealed class Config : TutorialScript
    {
        public int baby_steps_count_from_beginning { get; set; }
        public int active_baby_step_after_fail_count { get; set; }
        public Dictionary<string, long> start_vc = [], grant_vc = [];
        public List<string> completed_items = [];
        public List<Dictionary<string, object?>> images = [];
    }
}
