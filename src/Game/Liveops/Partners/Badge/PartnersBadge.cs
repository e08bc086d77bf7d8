namespace Kestrane.Ombrix;

/// <summary>The barn raising on the board: with whom the player builds, how far each house is, and where somebody could still join.</summary>
public sealed class PartnersBadge : TournamentBadge
{
    [SceneData] internal Button infoButton = null!;

    /// <summary>On the sticker's rim.</summary>
    [SceneData] internal Rect places = null!;

    /// <summary>Makes a place for one of so many.</summary>
    [SceneData] internal Func<int, int, AvatarProgress> make = null!;

    private readonly List<AvatarProgress> builders = [];

    /// <summary>A partner's face was pressed.</summary>
    public readonly SceneEvent OnPartnerClicked = new();

    /// <summary>A free place was pressed: says whether somebody would like to have it.</summary>
    public readonly SceneEvent<bool> OnFreePlaceClicked = new();

    internal IReadOnlyList<AvatarProgress> Builders => builders;

    /// <param name="count">So many can build with the player.</param>
    /// <param name="hasRequest">Somebody would like to: the first free place says so.</param>
    public void ShowBuilders(IReadOnlyList<AvatarProgressData> partners, int count, bool hasRequest)
    {
        places.Show();
        while (builders.Count < count)
            Add(make(builders.Count, count));

        foreach ((int i, AvatarProgress builder) in builders.Index())
            builder.Render(partners.ElementAtOrDefault(i));
        if (hasRequest)
            builders.Find(builder => builder.IsFree)?.ShowNotification(true);
    }

    /// <summary>The next run may have more or fewer.</summary>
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
        builders.Add(builder);
        builder.button.OnClick.Add(() =>
        {
            if (builder.IsFree)
                OnFreePlaceClicked.Raise(builder.IsShowingNotification);
            else
                OnPartnerClicked.Raise();
        });
    }
}
