using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A row for a possible opponent, who can be attacked now or only later.</summary>
public sealed class OpponentTab : Component, ISocialAvatarTapHandler
{
    [SceneData] internal Label textName = null!, textStars = null!;
    [SceneData] internal Card avatarCard = null!;

    /// <summary>The button to attack, and the one that takes its place while the opponent can't be attacked.</summary>
    [SceneData] internal Button attack = null!, empty = null!;
    [SceneData] internal Button avatarButton = null!;

    public readonly SceneEvent<string> OnAttack = new();

    private string id = "";
    private OtherPlayerInfo shown = new();

    public event Action<Dictionary<string, object?>>? onAvatarTapped;

    public SceneEvent OnEmpty => empty.OnClick;

    public override void Created()
    {
        base.Created();
        attack.OnClick.Add(() => OnAttack.Raise(id));
        avatarButton.OnClick.Add(() => onAvatarTapped.Raise(AvatarTap.Describe(avatarCard, shown.Name ?? "", shown.AvatarStr, unknown: null, id)));
    }

    public void Render(OtherPlayerInfo opponent)
    {
        (shown, id) = (opponent, opponent.Id ?? "");
        textName.Text = Label.Escape(opponent.Name ?? "");
        textStars.Text = opponent.XP.ToString("N0", CultureInfo.InvariantCulture);
        avatarCard.ShowFace(opponent.AvatarStr);
        attack.SceneObject.SetActive(opponent.IsAvailable);
        empty.SceneObject.SetActive(!opponent.IsAvailable);
    }
}
