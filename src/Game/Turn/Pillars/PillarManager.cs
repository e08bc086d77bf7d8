using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Supplies pillars that look like the level. There are five at most: the one left longest ago stands up again ahead.</summary>
public sealed class PillarManager : Component
{
    public const string ADDRESSABLE_FOLDER = "Pillars/";
    private const int MAX_PILLARS = 5;

    private readonly Queue<PillarScript> pillars = [];

    /// <summary>The pictures of treasures, by their names on reels.</summary>
    private readonly Dictionary<string, Picture?> pillarDynamicImages = [];
    private Asset<ILayout<PillarScript>>? loading;
    private Asset<ILayout<PillarScript>>? template;

    /// <summary>Ahead of <see cref="SetPillar"/>, so that it needn't wait.</summary>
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

    /// <summary>The one placed first is hidden, so that it can be changed before it is seen again.</summary>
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

    /// <summary>An event shows its treasure in a way of its own. None for the usual picture.</summary>
    public void SetDynamicImages(string treasure, Picture? picture)
    {
        pillarDynamicImages[treasure] = picture;
        foreach (PillarScript pillar in pillars)
            pillar.slot.SetLiveopsItemImages(treasure, picture);
    }

    public void ReplaceExistingPillars()
    {
        while (pillars.TryDequeue(out PillarScript? pillar))
            pillar.SceneObject.Destroy();
    }
}
