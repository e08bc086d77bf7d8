namespace Kestrane.Ombrix;

/// <summary>
/// A partner's face in a ring that fills with the house's progress, or a free place. There is no room for more, so the name and the house's next
/// prize come while the pointer is on the face.
/// </summary>
public sealed class AvatarProgress : Component
{
    [SceneData] internal Button button = null!;
    [SceneData] internal Image ring = null!, done = null!;
    [SceneData] internal Card face = null!;
    [SceneData] internal Label free = null!, name = null!;
    [SceneData] internal Rect plate = null!;
    [SceneData] internal PrizePanel prize = null!;
    [SceneData] internal Badge notification = null!;

    public bool IsFree { get; private set; }
    public bool IsShowingNotification => notification.IsShown;

    /// <param name="partner">Null for a free place.</param>
    public void Render(AvatarProgressData? partner)
    {
        IsFree = partner == null;
        free.SceneObject.SetActive(IsFree);
        face.SceneObject.SetActive(!IsFree);
        done.SceneObject.SetActive(partner is { IsCompleted: true });
        ring.FillAmount = partner == null ? 0f : partner.IsCompleted ? 1f : Math.Clamp((float)partner.Score / partner.Goal, 0f, 1f);
        if (partner != null)
        {
            face.ShowFace(partner.Avatar);
            name.Text = Label.Escape(partner.Name);
            prize.Render(partner.IsCompleted ? new Dictionary<string, object?>() : partner.Prize).Forget("Showing the next prize of a house");
        }
        ShowNotification(partner is { HasNews: true, IsCompleted: false });
    }

    public void ShowNotification(bool isShown) => notification.IsShown = isShown;

    public override void Update(float deltaTime) => plate.SceneObject.SetActive(!IsFree && name.Text.Length > 0 && IsPointedAt());

    private bool IsPointedAt()
    {
        Vector3 way = ring.Rect.FromWindow(Host.Input.Pointer.Position) - ring.Rect.Position;
        return way.Length() < ring.Rect.Size.X / 2f && Host.Input.CanPress(button);
    }
}
