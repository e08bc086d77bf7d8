namespace Kestrane.Ombrix;

/// <summary>The barn raising on the board: the player's partners, the progress of each house, and free places.</summary>
public sealed class PartnersBadge : TournamentBadge
{
    [SceneData] internal Button infoButton = null!;

    /// <summary>Holds the builders, on the rim of the sticker.</summary>
    [SceneData] internal Rect places = null!;

    /// <summary>Creates the place with an index out of a number of places.</summary>
    [SceneData] internal Func<int, int, AvatarProgress> make = null!;

    private readonly List<AvatarProgress> builders = [];

    public readonly SceneEvent OnPartnerClicked = new();

    /// <summary>Raised with the index of a free place that is pressed, and whether a partnership request waits for it.</summary>
    public readonly SceneEvent<int, bool> OnFreePlaceClicked = new();

    internal IReadOnlyList<AvatarProgress> Builders => builders;

    /// <param name="partners">The partner at each place; null where it is free.</param>
    /// <param name="hasRequest">A partnership request waits. The first free place shows it.</param>
    public void ShowBuilders(IReadOnlyList<AvatarProgressData?> partners, bool hasRequest)
    {
        places.Show();
        while (builders.Count < partners.Count)
            Add(make(builders.Count, partners.Count));

        foreach ((int i, AvatarProgress builder) in builders.Index())
            builder.Render(partners.ElementAtOrDefault(i));
        if (hasRequest)
            builders.Find(builder => builder.IsFree)?.ShowNotification(true);
    }

    /// <summary>Removes the builders, because the next run may have another number of them.</summary>
    public void HideBuilders()
    {
        foreach (AvatarProgress builder in builders)
            builder.SceneObject.Destroy();
        builders.Clear();
        places.Hide();
    }

    protected override void SetButtons(bool areInteractable)
    {
        base.SetButtons(areInteractable);
        infoButton.IsInteractable = areInteractable;
        foreach (AvatarProgress builder in builders)
            builder.button.IsInteractable = areInteractable;
    }

    private void Add(AvatarProgress builder)
    {
        int place = builders.Count;
        builders.Add(builder);
        builder.button.OnClick.Add(() =>
        {
            if (builder.IsFree)
                OnFreePlaceClicked.Raise(place, builder.IsShowingNotification);
            else
                OnPartnerClicked.Raise();
        });
    }
}
