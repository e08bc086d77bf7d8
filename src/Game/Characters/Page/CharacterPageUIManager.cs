namespace Kestrane.Ombrix;

/// <summary>Makes the pages of the characters, one at a time, and has the character come that belongs to each.</summary>
public sealed class CharacterPageUIManager : Component
{
    private const float SECONDS_TO_REVEAL = 0.5f;

    [SceneData] internal CastStage stage = null!;

    private Task loadPageTask = Task.CompletedTask;

    /// <summary>The latest one.</summary>
    public CharacterPage? characterPage { get; private set; }

    /// <summary>In the world behind it.</summary>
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
        // However that one ends, it is told where it was asked for.
        await Task.WhenAny(before);
        ILayout<CharacterPage> layout = await Host.Assets.Load<ILayout<CharacterPage>>(name)
            ?? throw new InvalidOperationException($"There is no page {name}");
        CharacterPage page = characterPage = this.Add(layout);
        character = await stage.Invite(page.modelAssetName, page.cloth);
        FollowChallenge(page);
        return page;
    }

    /// <summary>Each step brings some of the animal to light, and the last one brings it down from its pillar.</summary>
    private void FollowChallenge(CharacterPage page)
    {
        page.ChallengeInProgress.Add(() => stage.Hide(page.Challenge!.Share));
        page.OnProgressCompletedBeforeDelay.Add(Reveal);
        page.OnMissionCompletedBeforeDelay.Add(Reveal);
        page.OnFinishedChallenge.Add(() => stage.ComeForward(page).Forget("Welcoming a new character"));

        void Reveal() => stage.Reveal(page.Challenge!.Share, SECONDS_TO_REVEAL).Forget("Bringing an animal to light");
    }
}
