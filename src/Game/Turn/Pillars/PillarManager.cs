using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Provides pillars in the level's style. There are at most five; the one that was left first is reused for the next place.</summary>
public sealed class PillarManager : Component
{
    public const string ADDRESSABLE_FOLDER = "Pillars/";
    private const int MAX_PILLARS = 5;

    private readonly Queue<PillarScript> pillars = [];

    /// <summary>The pictures of treasures, by their names on reels.</summary>
    private readonly Dictionary<string, Picture?> pillarDynamicImages = [];
    private Asset<ILayout<PillarScript>>? loading;
    private Asset<ILayout<PillarScript>>? template;

    /// <summary>Starts to load the pillars for <see cref="SetPillar"/>, which then needn't wait.</summary>
    public void StartLoadingCurrentPillar(string pillarId) =>
        loading = Host.Assets.Load<ILayout<PillarScript>>(ADDRESSABLE_FOLDER + pillarId);

    /// <summary>Removes all pillars, and changes to those of another level.</summary>
    public async Task SetPillar(string pillarId)
    {
        if (loading == null)
            StartLoadingCurrentPillar(pillarId);

        Asset<ILayout<PillarScript>> next = loading!;
        loading = null;
        if (await next == null)
            throw new InvalidOperationException($"There are no pillars called {pillarId}.");

        template?.Release();
        template = next;
        ReplaceExistingPillars();
    }

    /// <summary>Places the next pillar. A reused one is hidden first, so that it can be changed before it is visible again.</summary>
    public PillarScript SpawnNextPillar(Vector3 position)
    {
        PillarScript pillar;
        if (pillars.Count < MAX_PILLARS)
        {
            pillar = this.Add(template!.Result!);
            foreach ((string treasure, Picture? picture) in pillarDynamicImages)
                pillar.slot.SetLiveopsItemImages(treasure, picture);
        }
        else
        {
            pillar = pillars.Dequeue();
            pillar.Hide();
            pillar.ResetSocial();
        }

        pillar.Transform.Position = position;
        pillars.Enqueue(pillar);
        return pillar;
    }

    /// <summary>Sets the picture that an event uses for its treasure. Null restores the usual one.</summary>
    public void SetDynamicImages(string treasure, Picture? picture)
    {
        pillarDynamicImages[treasure] = picture;
        foreach (PillarScript pillar in pillars)
            pillar.slot.SetLiveopsItemImages(treasure, picture);
    }

    /// <summary>Takes outcomes that can't be won any more off all reels.</summary>
    public void Omit(IReadOnlyCollection<string> treasures)
    {
        foreach (PillarScript pillar in pillars)
            pillar.slot.Omit(treasures);
    }

    public void ReplaceExistingPillars()
    {
        while (pillars.TryDequeue(out PillarScript? pillar))
            pillar.SceneObject.Destroy();
    }
}
