using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Targets to choose from: friends, or those who have attacked the player.</summary>
public sealed class FriendsRevengePopup : PopUp
{
    [SceneData] internal Rect parentTransform = null!;

    /// <summary>Fits the popup's height to the number of rows, up to a limit.</summary>
    [SceneData] internal Action<int> makeRoom = null!;
    [SceneData] internal ILayout<OpponentTab> opponentTab = null!;

    /// <summary>Raised with the opponent's id when the player has chosen one.</summary>
    public readonly SceneEvent<string> OnAttack = new();

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>Raised when the player has pressed an opponent who can't be attacked now.</summary>
    public readonly SceneEvent OnEmpty = new();

    private readonly List<OpponentTab> opponents = [];

    public void Render(IReadOnlyList<OtherPlayerInfo> list)
    {
        makeRoom(list.Count);
        while (opponents.Count < list.Count)
            AddRow();

        foreach (OpponentTab spare in opponents.Skip(list.Count))
            spare.Hide();
        foreach ((OpponentTab row, OtherPlayerInfo opponent) in opponents.Zip(OrderList(list)))
        {
            row.Show();
            row.Render(opponent);
        }
    }

    /// <summary>Opponents who can be attacked come first, then by name.</summary>
    public static IEnumerable<OtherPlayerInfo> OrderList(IEnumerable<OtherPlayerInfo> list) =>
        list.OrderByDescending(opponent => opponent.IsAvailable).ThenBy(opponent => opponent.Name, StringComparer.CurrentCulture);

    private void AddRow()
    {
        OpponentTab row = parentTransform.Add(opponentTab);
        row.OnAttack.Add(OnAttack.Raise);
        row.OnEmpty.Add(OnEmpty.Raise);
        row.onAvatarTapped += OnAvatarTapped.Raise;
        opponents.Add(row);
    }
}
