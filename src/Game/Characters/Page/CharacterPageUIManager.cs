namespace Kestrane.Ombrix;

/// <summary>Creates the characters' pages, one at a time, and shows the character that belongs to each.</summary>
public sealed class CharacterPageUIManager : Component
{
    private const float SECONDS_TO_REVEAL = 0.5f;

    [SceneData] internal CastStage stage = null!;

    private Task loadPageTask = Task.CompletedTask;

    /// <summary>The latest page.</summary>
    public CharacterPage? characterPage { get; private set; }

    /// <summary>The model behind the page.</summary>
    public Character? character { get; private set; }

    public override void Destroyed()
    {
        base.Destroyed();
        if (stage.Exists())
            stage.SceneObject.Destroy();
    }

    public Task<CharacterPage> InstantiateNewCharacterPage(string pageAssetName)
    {
        Task<CharacterPage> load = Load(loadPageTask, pageAssetName);
        loadPageTask = load;
        return load;
    }

    public void SetInteractable(bool interactable)
    {
        if (characterPage.Exists())
            characterPage.SetInteractable(interactable);
    }

    private async Task<CharacterPage> Load(Task before, string name)
    {
        // A failure of the previous page is reported by its own caller.
        await Task.WhenAny(before);
        ILayout<CharacterPage> layout = await Host.Assets.Load<ILayout<CharacterPage>>(name)
            ?? throw new InvalidOperationException($"There is no page {name}");
        CharacterPage page = characterPage = this.Add(layout);
        character = await stage.Invite(page.modelAssetName, page.cloth);
        FollowChallenge(page);
        return page;
    }

    /// <summary>Uncovers a part of the animal with each step. After the last one, the animal jumps down from its pillar.</summary>
    private void FollowChallenge(CharacterPage page)
    {
        page.ChallengeInProgress.Add(() => stage.Hide(page.Challenge!.Share));
        page.OnProgressCompletedBeforeDelay.Add(Reveal);
        page.OnMissionCompletedBeforeDelay.Add(Reveal);
        page.OnFinishedChallenge.Add(() => stage.ComeForward(page).Forget("Welcoming a new character"));

        void Reveal() => stage.Reveal(page.Challenge!.Share, SECONDS_TO_REVEAL).Forget("Uncovering a part of an animal");
    }
}
